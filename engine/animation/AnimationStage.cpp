#include "engine/animation/AnimationStage.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/time/Clock.h"
#include "engine/time/Frame.h"

namespace {

std::vector<Animated*> all;

struct DueCall {
    std::shared_ptr<const BoundClip> clip;
    size_t index;
};
std::vector<DueCall> due;
std::vector<DueCall> running;
bool isSettling = false;

void AnimateAll(bool settles) {
    isSettling = settles;
    // Those that others switch on meanwhile take part, so that nobody is seen without a pose.
    for (size_t i = 0; i < all.size(); ++i)
        if (all[i]) all[i]->Animate();
}

void RunCalls() {
    // What these calls cause comes in the next frame.
    std::swap(due, running);
    for (auto& [clip, index] : running) {
        const BoundCalls::Call& call = clip->calls[index].call;
        auto* component = dynamic_cast<Component*>(call.target.get());
        if (!component || component->object().isActiveInTree()) call.Run();
    }
    running.clear();
}

const FrameWork animation(Stage::Animation, [] {
    std::erase(all, nullptr);
    AnimateAll(false);
    if (due.empty()) return;
    RunCalls();
    // Nor is what the calls have shown.
    AnimateAll(true);
});

}  // namespace

void AnimationStage::Add(Animated& one) {
    all.push_back(&one);
}

void AnimationStage::Remove(Animated& one) {
    std::replace(all.begin(), all.end(), &one, static_cast<Animated*>(nullptr));
}

float AnimationStage::FrameTime(bool isReal) {
    if (isSettling) return 0;
    // After a hitch things go on where they were, as they do in scaled time.
    return isReal ? std::min(Clock::realFrameTime(), 0.1f) : Clock::frameTime();
}

void AnimationStage::Call(const std::shared_ptr<const BoundClip>& clip, double after, double upTo) {
    if (clip->calls.empty()) return;
    double length = clip->clip.length();
    bool isLooping = clip->clip.isLooping() && length > 0;
    double loop = isLooping ? std::floor(after / length) * length : 0;
    do {
        for (size_t i = 0; i < clip->calls.size(); ++i) {
            double time = loop + clip->calls[i].time;
            if (time > after + hair && time <= upTo + hair) due.push_back({clip, i});
        }
        loop += length;
    } while (isLooping && loop <= upTo + hair);
}

void AnimationStage::CallAt(const std::shared_ptr<const BoundClip>& clip, double time) {
    for (size_t i = 0; i < clip->calls.size(); ++i)
        if (std::abs(clip->calls[i].time - time) <= hair) due.push_back({clip, i});
}
