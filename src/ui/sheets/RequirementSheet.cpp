/*
 * Builds cost rows from an amount held and an amount needed, and draws each row with its picture,
 * its text and a mark for met or unmet.
 */
#include "ui/sheets/RequirementSheet.h"

#include "core/content/ObjIDAnalyzer.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/FontColor.h"

namespace game {

Requirement MakeCost(const ObjID& consumption, std::int64_t held) {
    return MakeCost(consumption, held, ObjIDAnalyzer::GetConsumptionValue(consumption));
}
// Holding exactly the needed amount is enough. With 120 of 300 only the 120 turns red.
Requirement MakeCost(const ObjID& content, std::int64_t held, std::int64_t needed) {
    const bool enough = held >= needed;
    const std::string has = Util::MakeAmountString(held);
    return {.id = content,
            .text = (enough ? has : Util::MakeLabelColorBBCodeText(has, FONT_COLOR::RED_1)) + "/ " +
                    Util::MakeAmountString(needed),
            .met = enough};
}

void RequirementBlock::OnUpdatedBlock(const Requirement& requirement) {
    Util::SetIcon(m_sprIcon, requirement.id);
    m_lblContents->text = requirement.text;
    // The mark is there in both states; just its sprite changes.
    m_sprStateOk->spriteName = requirement.met ? "able_icon" : "Win32_Shortcuts_01";
}

}  // namespace game
