// Clears a stage again without a fight, as often as the player pays for it, and shows the rewards.
//     Open<GUI_SuppressionSweepPopup>({.stageKind = stage, .behind = *this});
#pragma once
#include "engine/Animator.h"
#include "ui/controls/CountSelector.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {
struct DISPATCH_SUPPRESSION_SWEEP_REWARD;

class GUI_SuppressionSweepPopup final : public PopupDisplay {
public:
    static constexpr std::int64_t MAX_SWEEP_COUNT = 99;
    struct PARAM {
        std::int64_t stageKind = 0;
        Ref<GUIDisplayBase> behind = {};  // shown again when this popup closes
    };

    Bound<Label> lbl_title{"lbl_title"}, lbl_notice{"lbl_notice"};
    Bound<Label> lbl_current_energy_num{"lbl_current_energy_num"};
    Bound<SceneObject> obj_group_progress{"obj_group_progress"}, obj_group_1button{"obj_group_1button"};
    Bound<SceneObject> obj_group_key_use{"obj_group_key_use"}, obj_group_2button{"obj_group_2button"};
    CountSelector count{{.slider = "obj_group_progress/slider_sweep_count",
                         .minus = "obj_group_progress/btn_deco_minus",
                         .plus = "obj_group_progress/btn_deco_plus",
                         .input = "obj_group_progress/input_sweep_count"}};
    Bound<Label> lbl_energy_num{"obj_group_1button/lbl_energy_num"};
    Bound<Label> lbl_consume_energy_num{"obj_group_key_use/lbl_consume_energy_num"};
    Bound<UIButtonEx> btn_close{"btn_close"}, btn_sweep{"obj_group_1button/btn_sweep"};
    Bound<UIButtonEx> btn_sweep2{"obj_group_2button/btn_sweep2"}, btn_confirm{"obj_group_2button/btn_confirm"};
    Bound<UISheet> sheet_sweep_reward_list{"sheet_sweep_reward_list"};
    Bound<Animator> ani_sweep{"ani_sweep"};

protected:
    void OnBuilt() override;
    void OnClosed(bool forced) override;

private:
    void Begin();
    void BeginAgain();  // keeps the count that the player chose last
    void Limit();
    void ShowAll();
    void ShowPrice();
    void OnCount(std::int64_t) { ShowPrice(); }
    void ShowPossible();
    void OnClickSweep();
    void OnClickAgain();
    void OnRewarded(const DISPATCH_SUPPRESSION_SWEEP_REWARD& rewarded);
    Routine Reveal();
    void FlyRewards() const;

    PARAM m_param;
    std::int64_t m_swept = 0;      // how many times the stage was cleared
    std::vector<ObjID> m_rewards;  // of the last clearing
    bool m_isDone = false;         // the rewards are shown
    RoutineHandle m_revealing;
};

}  // namespace game
