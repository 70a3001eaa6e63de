#include "game/core/AndroidPerformanceTunerManager.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Clock.h"
#include "game/core/scenes/ScenesConfig.h"

static const Known<AndroidPerformanceTunerManager> known("AndroidPerformanceTunerManager");

Ref<AndroidPerformanceTunerManager> AndroidPerformanceTunerManager::m_instance;

namespace {
const Log::In logTo("performanceTuner");
}

// The client

std::string PerformanceTelemetry::Start() {
    return "Ok";
}

void PerformanceTelemetry::SetCurrentAnnotation(const Annotation& annotation) {
    if (annotation == m_annotation) return;
    Upload();
    m_annotation = annotation;
}

void PerformanceTelemetry::AddFrame(float seconds) {
    ++m_frames;
    m_seconds += seconds;
    m_longest = std::max(m_longest, seconds);
}

void PerformanceTelemetry::Upload() {
    if (m_frames == 0) return;
    std::string request =
        Format("{0}: {1} frames, {2:F1} ms each, {3:F1} ms the longest", EnumName(m_annotation.context),
               m_frames, m_seconds * 1000 / static_cast<float>(m_frames), m_longest * 1000);
    m_frames = 0;
    m_seconds = 0;
    m_longest = 0;
    uploaded(&request);
}

// The game's side

void AndroidPerformanceTunerManager::OnCreate() {
    if (m_instance) return Destroy(&object());
    m_instance = this;
    Scenes::MakePersistent(object());
}

void AndroidPerformanceTunerManager::OnEnable() {
    tuner.uploaded.Add(this, &AndroidPerformanceTunerManager::OnUpload);
}

void AndroidPerformanceTunerManager::OnDisable() {
    tuner.uploaded.Remove(this, &AndroidPerformanceTunerManager::OnUpload);
}

void AndroidPerformanceTunerManager::Init() {
    logTo.Info("Android Performance Tuner started with code {0}", tuner.Start());
    m_inited = true;
}

void AndroidPerformanceTunerManager::OnFrame() {
    tuner.AddFrame(Clock::realFrameTime());
}

void AndroidPerformanceTunerManager::AddAnnotation(std::string_view scene, bool loading, ::context where) {
    if (!m_inited) return logTo.Info("trying to add annotations while not inited");
    m_scene = scene;
    m_context = where;
    logTo.Info("adding annotation {0} {1} {2}", scene, loading ? " loading " : "not_loading",
               EnumName(where));
    tuner.SetCurrentAnnotation(
        {k::Scenes::IndexOf(scene) + 1, loading ? LoadingState::Loading : LoadingState::NotLoading, where});
}

void AndroidPerformanceTunerManager::Annotate(std::string_view scene, ::context where) {
    if (m_instance) m_instance->AddAnnotation(scene, false, where);
}

void AndroidPerformanceTunerManager::OnStartAd() {
    m_preAdContext = m_context;
    AddAnnotation(m_scene, false, context::Ad);
}

void AndroidPerformanceTunerManager::OnFinishAd() {
    AddAnnotation(m_scene, false, m_preAdContext);
}

void AndroidPerformanceTunerManager::OnUpload(const std::string* request) {
    if (!request) return logTo.Error("Uploading null request");
    logTo.Info("Telemetry upload with request {0}", *request);
}
