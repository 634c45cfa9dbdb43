// Shows the rewards of a secret operation, one after the other, and the heroes who took part. The player can send the
// same heroes again at once.
#pragma once
#include <vector>

#include "core/ObjID.h"
#include "engine/Animator.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_HeroSlot.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_SecretOperationRewardPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::uint64_t nKIND = 0;
        std::vector<ObjID> listReward, bonusRewards, listJoinUnit;
    };
    struct Hero {
        std::int64_t kind = 0;
    };
    class HeroBlock final : public UISheetBlock<Hero> {
    public:
        static constexpr const char* OBJECTID = "hero_block";
        BoundGroup<HeroSlot> heroSlot{"heroSlot"};

    protected:
        void OnUpdatedBlock(const Hero& hero) override;
    };
    Bound<Animator> ui_Animatior{"ui_Animatior"};
    Bound<Label> lbl_operationName{"lbl_operationName"};
    Bound<Sprite> spr_mainOperation{"spr_mainOperation"};
    Bound<UISheet> sheetList_hero{"sheetList_hero"}, sheetList_reward{"sheetList_reward"};
    Bound<UIButtonEx> btn_confirm{"btn_confirm"}, btn_retry{"btn_retry"};

protected:
    void OnBuilt() override;
    void OnClosed(bool forced) override;

private:
    void ShowAll();
    Routine Reveal();
    void OnClick_Close();
    void OnClick_Retry();

    PARAM m_param;
    RoutineHandle m_revealing;
};

}  // namespace game
