// Shows a hero in windows of the explore battles: his power, his position, and what he can do there.
//     BoundGroup<OfficerCard> card{"obj_select"};
//     card->Show(*hero);
#pragma once
#include "engine/Bound.h"
#include "engine/Widgets.h"

namespace game {
struct BattleSkillRow;
struct HeroObj;

struct OfficerCard {
    static constexpr int kGrades = 5;
    Bound<Sprite> spr_heroPort{"spr_heroPort"}, spr_typeBg{"spr_typeBg"}, spr_position{"spr_position"};
    Bound<Label> lbl_level{"lbl_level"}, lbl_power{"lbl_power"};
    BoundList<SceneObject> obj_groupRank{"obj_groupRank", kGrades};
    void Show(const HeroObj& hero) const;
};
void ShowGrade(const BoundList<SceneObject>& marks, const HeroObj& hero);  // the last mark stands for grade 1

const BattleSkillRow* ExploreSkillOf(const HeroObj& hero);  // the skill that the player fires; null: none

struct OfficerFigures {
    Bound<Label> lbl_attack{"lbl_attack"}, lbl_defence{"lbl_defence"}, lbl_hp{"lbl_hp"};
    Bound<Label> lbl_critical{"lbl_critical"}, lbl_speedNum{"lbl_speedNum"}, lbl_rangeNum{"lbl_rangeNum"};
    void Show(const HeroObj& hero) const;
};

}  // namespace game
