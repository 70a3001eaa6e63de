/*
 * Draws numbers, picks by weight and shuffles. The weighted picks share one method: draw a number
 * below the sum of weights, then walk the elements until their weights have used it up. Float
 * versions allow for rounding by falling back to the last element, while whole-number versions are
 * exact and throw or return null when nothing is hit. Draws come from the game's generator, except
 * where the static GetRandom is handed another, so the number and order of calls affect later
 * results.
 */
#pragma once

#include <algorithm>
#include <concepts>
#include <stdexcept>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Random.h"

/// Random choices by weight and range, drawn from the game's generator.
namespace RandomUtilities {

// max is excluded here, while the float version below may return it.
inline int RandomRange(int min, int max) {
    return Random::Game().Range(min, max);
}
inline float RandomRange(float min, float max) {
    return Random::Game().Range(min, max);
}

/// Clusters around the middle.
inline float GaussianRandomRange(float min, float max) {
    // The mean of four even draws stays within the range but seldom comes near its ends: 1, 3, 5
    // and 7 give 4.
    float sum = 0;
    for (int i = 0; i < 4; ++i) sum += RandomRange(min, max);
    return sum * 0.25f;
}

// Clamps negative weights just as WeightedRandom does; the two must agree or the draw would not
// fit the walk.
template <class List, class Weight>
float GetSummaryWeight(const List& elements, Weight getWeight) {
    float sum = 0;
    for (auto& element : elements) sum += std::max(0.0f, static_cast<float>(getWeight(element)));
    return sum;
}

/// One element of the list, or none of an empty one. Negative weights count as 0.
template <class List, class Weight>
    requires std::is_invocable_v<Weight, typename List::value_type>
auto WeightedRandom(const List& elements, float summaryWeight, Weight getWeight) -> const
    typename List::value_type* {
    float left = RandomRange(0.0f, summaryWeight);
    const typename List::value_type* last = nullptr;
    // With weights 1, 0 and 3 and a draw of 2.5, the first leaves 1.5, the second takes nothing
    // and the third is chosen.
    for (auto& element : elements) {
        float weight = std::max(0.0f, static_cast<float>(getWeight(element)));
        // Remembered before the test, so that a remainder left by float rounding still ends on the
        // last element.
        last = &element;
        if (left <= weight) break;
        left -= weight;
    }
    return last;
}

// The requirement keeps a list of weights from matching here, so such calls reach the overload
// below. getWeight is called in two passes and should give the same answer in both.
template <class List, class Weight>
    requires std::is_invocable_v<Weight, typename List::value_type>
auto WeightedRandom(const List& elements, Weight getWeight) {
    return WeightedRandom(elements, GetSummaryWeight(elements, getWeight), getWeight);
}

/// Weights stand in a list of their own.
template <class T>
T WeightedRandom(const std::vector<T>& elements, const std::vector<float>& weights) {
    if (elements.empty()) {
        Log::Error("no elements to choose from");
        return T();
    }
    // Checked before the loop, which reads weights by the index of the element.
    if (elements.size() != weights.size()) {
        Log::Error("number of elements different from weights");
        return elements.front();
    }
    float sum = 0;
    for (float weight : weights) sum += weight;
    float left = RandomRange(0.0f, sum);
    for (size_t i = 0; i < elements.size(); ++i) {
        if (left <= weights[i]) return elements[i];
        left -= weights[i];
    }
    return elements.back();
}

}  // namespace RandomUtilities

namespace IListExtensions {

// weightSum must be the exact sum of the weights. Too large a sum can run past the end and throw;
// too small a one makes later elements rarer or unreachable.
template <class T, class Weight>
int WeightedSelectionIndex(const std::vector<T>& elements, int weightSum, Weight getElementWeight) {
    if (weightSum <= 0) throw std::invalid_argument("WeightSum should be a positive value: weightSum");
    int left = Random::Game().Range(0, weightSum);
    if (elements.empty()) throw std::logic_error("Cannot perform selection on an empty collection");
    for (size_t i = 0; i < elements.size(); ++i) {
        int weight = getElementWeight(elements[i]);
        // Strictly less, because the draw starts at 0: with weights 2 and 3, draws 0 and 1 take
        // the first and 2 to 4 the second.
        if (left < weight) return static_cast<int>(i);
        left -= weight;
    }
    throw std::invalid_argument(
        "Weighted selection exceeded indexable range. Is your weightSum correct?: weightSum");
}

// The reference points into the list and lasts only as long as that element stays in place.
template <class T, class Weight>
const T& WeightedSelection(const std::vector<T>& elements, int weightSum, Weight getElementWeight) {
    return elements[static_cast<size_t>(WeightedSelectionIndex(elements, weightSum, getElementWeight))];
}

/// The same elements in random order; every order is equally likely.
template <class T>
std::vector<T> Shuffle(const std::vector<T>& list) {
    std::vector<T> shuffled;
    shuffled.reserve(list.size());
    for (size_t i = 0; i < list.size(); ++i) {
        // The new element swaps with a random place up to and including its own, so it may also
        // stay where it is.
        auto place = static_cast<size_t>(Random::Game().Range(0, static_cast<int>(i) + 1));
        shuffled.push_back(list[i]);
        std::swap(shuffled[place], shuffled.back());
    }
    return shuffled;
}

}  // namespace IListExtensions

/// What carries its own whole-number weight.
template <class T>
concept IWeighted = requires(const T& item) {
    { item.GetWeight() } -> std::convertible_to<int>;
};

namespace VExtensions {

/// A table of items, each chosen as often as its weight says.
template <IWeighted T>
class WeightedRandom {
public:
    void AddEntry(const T& item) {
        // Stores running totals: weights 2 and 3 become 2 and 5.
        m_accumulatedWeight += item.GetWeight();
        m_entries.push_back({m_accumulatedWeight, item});
    }
    /// None when all weights are 0.
    const T* GetRandom() const {
        int draw = Random::Game().Range(0, m_accumulatedWeight);
        // The first total above the draw wins. An entry of weight 0 repeats the total before it
        // and so is never the first.
        for (auto& entry : m_entries)
            if (entry.accumulatedWeight > draw) return &entry.item;
        return nullptr;
    }
    /// One of the list itself, which may be const or not.
    static auto GetRandom(auto& items, Random& random = Random::Game()) -> decltype(items.data()) {
        int sum = 0;
        for (auto& item : items) sum += item.GetWeight();
        int left = random.Range(0, sum);
        for (auto& item : items) {
            if (left < item.GetWeight()) return &item;
            left -= item.GetWeight();
        }
        return nullptr;
    }

private:
    struct Entry {
        int accumulatedWeight;
        T item;
    };
    std::vector<Entry> m_entries;
    int m_accumulatedWeight = 0;
};

}  // namespace VExtensions
