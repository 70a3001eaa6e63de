/*
 * Indexes the catalogue's rows by name for the loader and works out a scene's place among them.
 */
#include "game/core/scenes/ScenesConfig.h"

#include <algorithm>
#include <stdexcept>

#include "engine/scenes/Scenes.h"

namespace VSceneManagement {

static const KnownAsset<ScenesConfig> known("ScenesConfig");

void ScenesConfig::UpdateSceneInfoDictionaries() {
    // The map points into m_scenesLoadInfo, so it must be built again whenever that vector
    // changes.
    m_scenesLoadInfoDict.clear();
    for (auto& info : m_scenesLoadInfo)
        if (!m_scenesLoadInfoDict.emplace(info.sceneName, &info).second)
            throw std::invalid_argument("the scene catalogue has two rows for " + info.sceneName);
}

const SceneLoadInfo* ScenesConfig::GetSceneLoadInfo(std::string_view sceneName) const {
    auto found = m_scenesLoadInfoDict.find(sceneName);
    return found == m_scenesLoadInfoDict.end() ? nullptr : found->second;
}

}  // namespace VSceneManagement

int k::Scenes::IndexOf(std::string_view name) {
    const auto& all = Load<VSceneManagement::ScenesConfig>("ScenesConfig")->scenesLoadInfo();
    auto found = std::ranges::find(all, name, &VSceneManagement::SceneLoadInfo::sceneName);
    return found == all.end() ? -1 : static_cast<int>(found - all.begin());
}

int k::Scenes::nextSceneIndex() {
    int index = IndexOf(::Scenes::active()->name());
    // TOTAL_SCENES is 18, so place 17 leads to 0; an active scene without a row gives -1 and leads
    // to 0 as well.
    return index == TOTAL_SCENES - 1 ? 0 : index + 1;
}
