#pragma once

#include "engine/objects/Component.h"

class Label;

/// The number of the campaign's stage.
class CampaignCProgress : public Component {
public:
    void Init(int stageNumber);

    static void Describe(auto& own) { own.Needed("m_stageNumber", &CampaignCProgress::m_stageNumber); }

private:
    Ref<Label> m_stageNumber;
};
