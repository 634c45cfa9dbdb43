// The player's heroes in a battle's bar. A tap on one fires his skill or lets the player aim it, and while he is held a
// tool tip explains it. The bars ask in each frame how all are, and only what has changed is drawn:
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
    float health = 0;    // of his squad, from 0 to 1
    float points = 0;    // with 1 he can fire
    float coolTime = 0;  // 1 once he has fired, and down to 0; as the next, only in explore battles
    int seconds = 0;     // of that
    bool isAlive = false, isSilent = false, isAimed = false;
    bool glows = false;  // only while the bar is there: effects don't fade with it
    bool operator==(const SkillRow&) const = default;
};
std::vector<SkillRow> SkillRows();  // in the order of their squads; none while the battle hides them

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
