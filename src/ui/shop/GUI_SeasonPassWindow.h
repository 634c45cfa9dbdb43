// The pass of the season: its tiers with their rewards, and the missions that bring points for them.
// Opened once SeasonPassHistoryContainer::CanOpenSeasonPassUI allows it.
#pragma once
#include "ui/controls/PointTrack.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/shop/PassLock.h"
#include "ui/shop/PassTierRow.h"
#include "ui/shop/SeasonMissionRow.h"

namespace game {

struct DATA_BASE_INFO_MISSION;
struct UI_POINT_REWARD_RECEIVE_NOTICE;

class GUI_SeasonPassWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct PARAM {
        bool PurchaseEffectOn = false;  // the player has just bought the pass
    };
    enum { Rewards, Daily, Weekly, WholeSeason, kPages };
    static constexpr int kWeeks = 4;

    class DailyStep final : public GlowingStep {  // a reward for a number of points gained today
    public:
        DailyStep() : GlowingStep("FX_UI_MAILSHOP_SLOT") {}

    private:
        void ShowMark(const PointStep& step) override;
    };

    Tabs tabs{"btn_Tab", "go_Page", kPages};
    BoundList<Label> lbl_Nudge{"lbl_Nudge", kPages};  // how many rewards wait on each page
    struct Page {
        Bound<UISheet> list{"list"};
        Bound<Label> lbl_RemainedTime{"lbl_RemainedTime"};  // time left of the day, or until the week begins
    };
    BoundGroups<Page> pages{"go_Page", kPages};

    Bound<Label> m_lblTitle{"m_lblTitle"}, m_lblInfo{"m_lblInfo"}, m_lblScheduleTime{"m_lblScheduleTime"};
    Bound<Label> m_lblCurTire{"m_lblCurTire"}, m_lblCurPointPerNextPoint{"m_lblCurPointPerNextPoint"};
    Bound<ProgressBar> m_prgTire{"m_prgTire"};
    Bound<Sprite> spr_Point{"spr_Point"};  // where points fly to
    KeptUIEffect landed{"m_goEffectRoot"};
    Bound<UIButtonEx> m_btnPointPlus{"m_btnPointPlus"}, m_btnPurchasePass{"m_btnPurchasePass"};
    Bound<UIButtonEx> m_btnReceiveAllReward{"m_btnReceiveAllReward"}, m_btnHelp{"m_btnHelp"};
    Bound<Label> m_lblPurchasePass{"m_btnPurchasePass/m_lblPurchasePass"}, m_lblItemName{"m_lblItemName"};
    Bound<SceneObject> m_goPurchaseFx{"m_btnPurchasePass/m_goPurchaseFx"};
    Bound<TextureWidget> m_texMainBanner{"m_texMainBanner"};

    Bound<UIButtonEx> m_btnEllite{"go_Page0/m_btnEllite"};  // the lock over the rewards that only the pass brings
    PassLock premiumLock{"go_Page0/m_btnEllite", "go_Page0/m_goFxdm"};
    Bound<Label> m_lblNextTargetTier{"go_Page0/m_lblNextTargetTier"};
    BoundGroups<ItemSlot> nextTarget{"go_Page0/nextTarget", PassTierRow::kSlots + 1};  // the next big reward

    PointTrack steps{"go_Page1/m_sheetReward", "go_Page1/prgReward"};
    Tabs weeks{"go_Page2/m_weekButton", nullptr, kWeeks};
    BoundList<Label> m_weekNotice{"go_Page2/m_weekNotice", kWeeks};
    BoundList<SceneObject> m_weekLock{"go_Page2/m_weekLock", kWeeks};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    struct Missions {  // the missions of the current page
        EnumSeasonPassMissionType type{};
        std::int32_t number = 0;
    };
    UISheet& List() const;
    std::optional<Missions> ShownMissions() const;  // none: the page with the rewards is shown
    std::vector<ObjID> WaitingMissions() const;

    void ShowAll();
    void ShowTier();
    void ShowButtons();
    void ShowRewards();
    void ShowNextTarget();
    void ShowDailySteps();
    void ShowWeeks();
    void Tick();
    Routine Unlock();

    void OnTapTab(int tab);
    void OnTab(int tab);
    void OnWeek(int week);
    void OnClickPointPlus();
    void OnClickPurchase();
    void OnClickReceiveAll();
    void OnTakeTier(PassTierState& tier, int isPremium);
    void OnTakeStep(PointStep& step);
    void OnMission(SeasonMission& mission);
    void OnMissionsChanged(const DATA_BASE_INFO_MISSION& changed);
    void OnStepTaken(const UI_POINT_REWARD_RECEIVE_NOTICE& taken);
    void FlyPoints(const SceneObject& from, std::int64_t points);
    void PlayLanding();

    std::int64_t m_flying = 0;  // points that the bar doesn't show yet
};

}  // namespace game
