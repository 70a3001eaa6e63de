#pragma once

#include <vector>

#include "game/garage/screens/widgets/StarElement.h"

/// A row of evolution stars. A ready one is the template "garage/stars".
class StarsBar : public Component {
public:
    void Init(int stars, int maxStars);
    /// So many of all that a machine can earn.
    void Init(int stars);

    void OnAuthored() override;

    static void Describe(auto& bar) {
        bar("m_stars", &StarsBar::m_stars);
        bar.Needed("m_starPrefab", &StarsBar::m_starPrefab);
        bar("m_onlyFullStars", &StarsBar::m_onlyFullStars);
    }

private:
    void FitWidth(int stars);

    std::vector<Ref<StarElement>> m_stars;
    Ref<StarElement> m_starPrefab;
    bool m_onlyFullStars = false;  // and the bar is as wide as these
};
