// Shows the reward for beating a kind of monster with all stars for the first time, and how much weaker that kind is
// from now on. The battle's result waits until the popup is closed.
//     Open<GUI_RankRecordPopup>({.monster = enemy, .rewards = rewards});
#pragma once
#include "engine/Animator.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_RankRecordPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID monster;
        std::vector<ObjID> rewards;
    };
    class RewardBlock final : public UISheetBlock<ObjID> {
    public:
        BoundGroup<ItemSlot> slot_Item{"slot_Item"};

    protected:
        void OnUpdatedBlock(const ObjID& reward) override;
    };
    struct Level {
        Bound<Label> lbl_EnemyLevel{"lbl_EnemyLevel"};
        Bound<Sprite> spr_EnemyLevel{"spr_EnemyLevel"};
    };
    Bound<Label> lbl_EnemyName{"lbl_EnemyName"}, lbl_DebuffTitle{"debuff/lbl_DebuffTitle"};
    BoundGroup<Level> level{""}, debuffLevel{"debuff"};
    Bound<UISheet> sheet_RankReward{"sheet_RankReward"};
    static constexpr std::size_t kDebuffs = 3;  // life, attack, defence
    BoundList<Label> lbl_Debuff{"debuff/lbl_Debuff", kDebuffs};
    BoundList<Animator> anims_Debuff{"debuff/anims_Debuff", kDebuffs};
    BoundList<SceneObject> anims_DebuffFxNodes{"debuff/anims_DebuffFxNodes", kDebuffs};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowAll();
    Routine PlayDebuffs();

    PARAM m_param;
};

}  // namespace game
