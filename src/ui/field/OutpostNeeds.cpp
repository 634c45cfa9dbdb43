/*
 * Rewrites a general need as coloured text for an outpost's list, and tests a proposed outpost
 * name. Neither function keeps state.
 */
#include "ui/field/OutpostNeeds.h"

#include "core/text/Text.h"
#include "data/shown/Amount.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/typed/PlayerText.h"

namespace game {

Need OutpostNeed(const ObjID& id, std::string_view slash) {
    const auto paint = [](const std::string& text, bool isMet) {
        return Util::MakeLabelColorBBCodeText(text, isMet ? FONT_COLOR::WHITE_2 : FONT_COLOR::RED_1);
    };
    const auto whole = [](std::int64_t amount) { return Util::MakeAmountString(amount, {.fullset = true}); };
    Need need = NeedOf(id);
    // Only the held part is coloured. An unmet cost with 50 held of 200 and the slash "/" gives a
    // red 50 followed by an unpainted /200. The amount is then emptied, as the name already
    // carries both numbers.
    if (need.isCost) {
        need.name = paint(whole(need.held), need.met) + std::string(slash) + whole(need.needed);
        need.amount = {};
    } else if (need.level) {
        need.name =
            paint(Util::TextFormat("COMMON_UI_BASE_REQUIREMENTS_CONDITION_LEVEL", need.name, *need.level), need.met);
        need.level.reset();
    }
    need.isPainted = true;
    return need;
}

NameFault FaultOfOutpostName(const std::string& name) {
    // The length is counted in UTF-16 units, so a character beyond the basic plane, such as an
    // emoji, counts as two. Length is tested first and hides a fault in the letters.
    const auto letters = std::ssize(ToUtf16(name));
    if (letters < COMMON_CONST_INFO::OUTPOST_NAME_MIN || letters > COMMON_CONST_INFO::OUTPOST_NAME_MAX) {
        return NameFault::Length;
    }
    return Util::IsSpecialChar(name) || Util::HasBannedCharacterInWord(name) ? NameFault::Letters : NameFault::None;
}

}  // namespace game
