// Shows the hero who helps the player at the sniper's scope or the machine gun, and the hero's skills for it.
#pragma once
#include "model/heroes/ModeHero.h"
#include "ui/slots/GUI_HeroSlot.h"

namespace game {

struct ModeHeroPanel {
    struct Skill {
        Bound<Label> SkilName{"SkilName"}, SkilLv{"SkilLv"};
        Bound<Sprite> SkilIcon{"SkilIcon"};
    };
    static constexpr int kSkills = 3;
    Bound<SceneObject> root{""}, _goCaracterHave{"_goCaracterHave"}, _goCaracterDontHave{"_goCaracterDontHave"};
    BoundGroup<HeroSlot> _Slot_Hero{"_Slot_Hero"};
    BoundGroups<Skill> _SkilList{"_SkilList", kSkills};

    void Show(std::int64_t heroKind, std::span<const EnumBuffCategory> effects) const;
};

// Shows the player's progress to the next level of the mode.
void ShowModePoints(ProgressBar& bar, Label& label, std::int64_t points, std::int64_t full);

}  // namespace game
