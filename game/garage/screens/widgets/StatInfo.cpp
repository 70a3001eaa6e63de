/*
 * Writes a statistic's name and value into two labels exactly as they are given.
 */
#include "game/garage/screens/widgets/StatInfo.h"

#include "engine/objects/Known.h"
#include "engine/ui/Label.h"

static const Known<StatInfo> known("StatInfo");

void StatInfo::Init(std::string_view statName, std::string_view statValue) {
    m_statName->text(statName);
    m_statValue->text(statValue);
}
