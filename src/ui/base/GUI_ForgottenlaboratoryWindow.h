// The forgotten laboratory, stage by stage: what the player has cleared and how well, and what can be fought now. Also
// shows what each day and all points together bring.
//     Open<GUI_ForgottenlaboratoryWindow>({.KIND = stage});
#pragma once
#include "engine/Animator.h"
#include "model/base/ForgottenLabRules.h"
#include "ui/controls/Controls.h"
#include "ui/controls/KeptUIEffect.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {
struct UI_FORGOTTENLAB_DAILY_REWARD;
struct UI_FORGOTTENLAB_FIRST_REWARD;
namespace proto {
struct GS_FORGOTTENLAB_FIRST_REWARD_ACK;
}

class GUI_ForgottenlaboratoryWindow final : public WindowDisplay, public IUseWindowTitleMenuBarToClose {
public:
    struct PARAM {
        std::int64_t KIND = 0;  // the stage to begin with; 0: the next one
    };
    struct Stage {
        std::int64_t kind = 0;
        ForgottenStageState state{};
        std::int64_t grade = -1, score = 0;             // -1: the player hasn't fought there yet
        bool hasReward = false, isRewardTaken = false;  // of the first victory
        bool operator==(const Stage&) const = default;
    };
    class StageBlock : public UISheetBlock<Stage> {
    public:
        static constexpr const char* OBJECTID = "stage_block";
        enum { kTakeReward, kFight };  // what its buttons tell the sheet
        static constexpr int kPlaces = 3, kStars = 3;
        BoundList<SceneObject> m_itemRoot{"m_itemRoot", kPlaces};  // where m_itemObject may stand
        Bound<SceneObject> m_itemObject{"m_itemObject"};
        Bound<Label> m_lbl_Stage{"m_itemObject/m_lbl_Stage"},
            m_Label_Point{"m_itemObject/m_Object_Point/m_Label_Point"};
        Bound<SceneObject> m_Object_Point{"m_itemObject/m_Object_Point"},
            m_Root_ClearStar{"m_itemObject/m_Root_ClearStar"}, m_RootLine{"m_itemObject/m_RootLine"};
        BoundList<Sprite> m_Sprite_Star{"m_itemObject/m_Root_ClearStar/m_Sprite_Star", kStars};
        Bound<Sprite> m_Sprite_Line{"m_itemObject/m_RootLine/m_Sprite_Line"}, m_Sprite_Bg{"m_itemObject/m_Sprite_Bg"},
            m_Sprite_Potrait{"m_itemObject/m_Sprite_Potrait"}, m_Sprite_Clear{"m_itemObject/m_Sprite_Clear"},
            m_sprite_StageBg{"m_itemObject/m_sprite_StageBg"};
        BoundGroup<ItemSlot> m_item_Reward{"m_itemObject/m_item_Reward"};
        Bound<UIButtonEx> m_btn_Reward{"m_itemObject/m_btn_Reward"}, m_btn_Retry{"m_itemObject/m_btn_Retry"},
            m_btn_Challege{"m_itemObject/m_btn_Challege"};
        Bound<Animator> m_anim_ClearEffet{"m_itemObject/m_anim_ClearEffet"};
        KeptUIEffect special{"m_itemObject/m_tr_EffectRooot"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const Stage& stage) override;

    private:
        void ShowPlace(std::int64_t stage);
        void ShowReward(const Stage& stage);
        Routine PlayCleared();
    };
    class RewardBlock : public UISheetBlock<ObjID> {
    public:
        static constexpr const char* OBJECTID = "reward_block";
        BoundGroup<ItemSlot> m_item_Reward{"m_item_Reward"};

    protected:
        void OnUpdatedBlock(const ObjID& reward) override { m_item_Reward->Show(reward); }
    };
    Bound<UISheet> m_Sheet_StageList{"m_Sheet_StageList"}, m_sheet_DailyReward{"m_sheet_DailyReward"};
    Bound<Label> m_lbl_Rank{"m_lbl_Rank"}, m_lbl_TotalScore{"m_lbl_TotalScore"};
    Bound<UIButtonEx> m_btn_RuleGuide{"m_btn_RuleGuide"}, m_btn_Ranking{"m_btn_Ranking"},
        m_btn_PointReward{"m_btn_PointReward"};
    Bound<SceneObject> m_go_PointRewardNudge{"m_go_PointRewardNudge"};
    Bound<Label> m_lbl_PointRewardCount{"m_go_PointRewardNudge/m_lbl_PointRewardCount"};
    KeptUIEffect pointReward{"m_root_PointRewardFx"};
    Bound<UIButtonEx> m_btn_DailyGuide{"m_btn_DailyGuide"}, m_btn_DailyReward{"m_btn_DailyReward"},
        m_btn_DailyReward_Disable{"m_btn_DailyReward_Disable"};
    Bound<Label> m_lbl_DailyTimeLimit{"m_lbl_DailyTimeLimit"};
    Bound<SceneObject> m_go_DailyToolTip{"m_go_DailyToolTip"};
    Bound<Label> m_lbl_DailyToolTip{"m_go_DailyToolTip/m_lbl_DailyToolTip"};
    Tabs levels{"m_rdo_LevelOfDifficulty", nullptr, 2};
    Bound<Animator> m_anim_LevelOfDifficulty{"m_anim_LevelOfDifficulty"};

    std::string MainTitle() const override;
    void FocusMoveStage(std::int64_t kind);  // does nothing for an unknown stage
    void FocusNextStage();

    // Shows how the player gets rewards. Does nothing if one of them brings a new hero, who has a scene of his own.
    static void FlyRewards(const std::vector<ObjID>& rewards);

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void AskForRanking();
    int Level() const;  // of the stage in focus; 1 or 2
    void Begin();
    void ShowStages();
    void ShowScore();
    void ShowRank();
    void ShowDaily();
    void Tick();
    void OnLevel(int tab);
    void OnSelect(const Stage& stage) { m_at.KIND = stage.kind; }
    void OnFocus(Stage& stage) { m_Sheet_StageList->SelectItem(stage); }
    void OnStageButton(const Stage& stage, int button);
    void OnClickRanking();
    void OnClickDailyGuide();
    void OnClickPointReward();
    void OnClickDailyReward();
    void OnClickTakenDailyReward();
    void OnFirstAnswer(const proto::GS_FORGOTTENLAB_FIRST_REWARD_ACK*, const IPACKET_ERROR*);
    void OnFirstReward(const UI_FORGOTTENLAB_FIRST_REWARD& taken);
    void OnDailyReward(const UI_FORGOTTENLAB_DAILY_REWARD& taken);
    void ShowHint(const std::string& text);
    Routine HideHint();

    PARAM m_at;
    bool m_moves = false;               // ShowStages scrolls to the stage in focus
    int m_shownLevel = 0;               // 0: none yet
    std::int64_t m_takenReward = 0;     // the stage whose reward was asked for; 0: none
    std::int64_t m_askedForReset = -1;  // the end of the day for which the server was last asked
    RoutineHandle m_hint;
};

}  // namespace game
