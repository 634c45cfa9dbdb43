/*
 * Fills the panel of the helping hero from the player's heroes and the hero tables, and draws a
 * progress bar for the mode's points. The panel keeps no state of its own, so Show must be called
 * again when the hero changes.
 */
#include "ui/modes/ModeHeroPanel.h"

#include <algorithm>

#include "data/shown/Amount.h"
#include "data/shown/LocalizedSprite.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "ui/controls/Controls.h"

namespace game {

void ModeHeroPanel::Show(std::int64_t heroKind, std::span<const EnumBuffCategory> effects) const {
    const auto hero = User::HeroContainer().FindHeroByKind(heroKind);
    // The game:: prefix is needed, because the member Show hides the free function of that name.
    game::Show(_goCaracterHave, hero != nullptr);
    game::Show(_goCaracterDontHave, hero == nullptr);
    const auto* const row = COMMON_HERO_INFO::Instance().GetDEFAULT(heroKind);
    if (!row) return;
    if (hero) {
        _Slot_Hero->Show(*hero);
    } else {
        // A hero the player lacks is drawn at grade 1.
        _Slot_Hero->Show({heroKind, 1, {1, COMMON_HERO_GRADE_INFO::DEFAULT_GRADE_PIECE}});
    }
    const auto skills = Util::GetModeSkills(heroKind, effects);
    // Runs over the slots, not the skills, so old contents are cleared: with 2 skills the third
    // slot is emptied, with 5 the last two are left out.
    for (std::size_t i = 0; i < kSkills; ++i) {
        const bool isShown = i < skills.size();
        _SkilList[i].SkilName->text = isShown ? skills[i].Name() : "";
        _SkilList[i].SkilLv->text = isShown ? std::to_string(skills[i].level) : "";
        game::Show(_SkilList[i].SkilIcon, isShown);
        if (isShown) Util::SpriteTo(_SkilList[i].SkilIcon, skills[i].buff->GetSpriteKey());
    }
}

void ShowModePoints(ProgressBar& bar, Label& label, std::int64_t points, std::int64_t full) {
    // A full value of 0 would divide by zero, so the bar stays empty. 150 of 100 points fills the
    // bar to 1, but the label still shows both amounts.
    bar.value = full > 0 ? std::clamp(static_cast<float>(points) / static_cast<float>(full), 0.0f, 1.0f) : 0;
    label.text = Util::MakeAmountString(points) + "/" + Util::MakeAmountString(full);
}

}  // namespace game
