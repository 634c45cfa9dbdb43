// The extra rewards of a roulette, for the points that spins bring. The last reward is shown large.
//     Open<GUI_AdditionalRewardPopup>({.PackageKind = package->PackageKind});  // the package for many spins at once
#pragma once
#include "engine/Animator.h"
#include "ui/shop/PurchasePointReward.h"
#include "ui/system/PopupDisplay.h"
#include "world/effects/KeptEffect.h"

namespace game {
// Declared ahead because OnTaken only takes a reference to it. Code that reads its fields has to
// include the full definition.
struct SHOP_BONUSREWARD_REFRESH;

class GUI_AdditionalRewardPopup final : public PopupDisplay {
public:
    struct PARAM {
        int PackageKind = 0;
    };
    using Step = PurchasePointReward::ItemData;
    // Used by the rows through `reward` and by the popup through FinalReward, so both parents in
    // the template need children with these same names.
    struct Reward {  // one in the list, or the large last one
        void Show(const Step& step);

        Bound<Label> lbl_Count{"lbl_Count"}, lbl_Amount{"lbl_Amount"}, lbl_Point{"lbl_Point"}, lbl_Desc{"lbl_Desc"};
        Bound<Sprite> spr_Image{"spr_Image"};
        Bound<SceneObject> go_Received{"go_Received"}, go_SpecialEffectItem{"go_SpecialEffectItem"};
        // Bound to the same object as go_Received, a second time for its Animator. A new name in
        // the template has to be entered in both strings.
        Bound<Animator> ani_Received{"go_Received"};

    private:
        KeptEffect m_special;
    };
    class RewardBlock : public UISheetBlock<Step> {
    public:
        static constexpr const char* OBJECTID = "reward_block";
        // Unscoped, so Take (0) and Explain (1) convert without a cast to an int such as the
        // `button` that OnStep takes.
        enum { Take, Explain };
        BoundGroup<Reward> reward{"reward"};
        Bound<Button> btn_Reward{"btn_Reward"}, btn_RewardDetail{"btn_RewardDetail"};
        // The sprite on the object of btn_Reward itself. The lookup goes by the string, so the
        // spelling of the member doesn't matter.
        Bound<Sprite> btn_RewardSprtite{"btn_Reward"};
        Bound<Label> lbl_Reward{"btn_Reward/lbl_Reward"};
        Bound<SceneObject> go_Receivable{"go_Receivable"}, go_SpecialEffectNudge{"go_SpecialEffectNudge"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const Step& step) override;

    private:
        KeptEffect m_nudge;
    };

    Bound<UISheet> sheetRewardList{"sheetRewardList"};
    Bound<Button> btn_Exit{"btn_Exit"}, FInalReward_btn_Item{"FinalReward/FInalReward_btn_Item"};
    Bound<Label> lbl_Point{"lbl_Point"};
    BoundGroup<Reward> FinalReward{"FinalReward"};

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;

private:
    std::vector<Step> Steps() const;
    void ShowAll();
    void OnStep(Step& step, int button);
    void OnTaken(const SHOP_BONUSREWARD_REFRESH& taken);
    void OnClickFinalReward();

    PARAM m_param;
};

}  // namespace game
