// A hero's button in the bar below a battle. A tap uses the hero's skill or lets the player aim it, and holding the
// button explains the skill. The bars draw all rows in each frame:
//     sheetSkill->ShowItems<SkillButton>(SkillRows(), &SkillRow::squad);
#pragma once
#include "core/Ptr.h"
#include "ui/controls/HeldButton.h"
#include "ui/sheets/UISheet.h"

namespace game {
class GUI_SkillToolTip;
struct BattleUnitData;

struct SkillRow : TutorialSheetItem {
    ObjID squad;
    Ptr<BattleUnitData> hero = {};
    float health = 0;    // of the squad, from 0 to 1
    float points = 0;    // at 1 the skill can be used
    float coolTime = 0;  // falls from 1 to 0 after the skill was used; only in explore battles
    int seconds = 0;     // until coolTime is 0
    bool isAlive = false, isSilent = false, isAimed = false;
    bool glows = false;  // only while the bar is shown, since effects don't fade with it
    bool operator==(const SkillRow&) const = default;
};
std::vector<SkillRow> SkillRows();  // in the order of the squads; empty while the battle hides them

class SkillButton : public UISheetBlock<SkillRow> {
public:
    HeldButton btnSkill{"btnSkill"};
    Bound<Sprite> spr_skill{"btnSkill/spr_skill"}, spr_type{"btnSkill/spr_type"};

protected:
    void OnInitialized() override;
    void OnUpdatedBlock(const SkillRow& row) override;

private:
    void Explain();
    Ref<GUI_SkillToolTip> m_toolTip;
};

}  // namespace game
