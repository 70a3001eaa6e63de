// Look-ups by class. Included by Scenes.h only.

namespace Finding {
/// Every class that has components on, by one of them each.
std::span<Component* const> Samples();
/// All that are on and of the same class as the sample.
std::span<Component* const> Alike(const Component& sample);
void Sort(std::vector<Component*>& components);
}  // namespace Finding

template <class T>
std::vector<T*> FindAll() {
    std::vector<Component*> found;
    for (Component* sample : Finding::Samples()) {
        if (!dynamic_cast<T*>(sample)) continue;
        for (Component* one : Finding::Alike(*sample))
            if (one && one->isAlive() && one->isOn()) found.push_back(one);
    }
    if (found.size() > 1) Finding::Sort(found);
    std::vector<T*> typed;
    for (Component* one : found) typed.push_back(dynamic_cast<T*>(one));
    return typed;
}

template <class T>
T* Find() {
    auto all = FindAll<T>();
    return all.empty() ? nullptr : all.front();
}
