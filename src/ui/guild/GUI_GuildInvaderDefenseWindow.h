// The guild's defence against invaders, once a day: whether it can begin, how it goes, the rewards of each round, and
// the ranking of members. The guild's tier rises and falls with the rounds that it wins.
#pragma once
#include "ui/controls/Controls.h"
#include "ui/controls/KeptUIEffect.h"
#include "ui/guild/GuildLogInfo.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/WindowDisplay.h"

namespace game {
// An enum class declared without its enumerators is already a complete type with int beneath it,
// so m_state can be held by value here. The definition elsewhere must keep int as its underlying
// type, or the two declarations clash.
enum class GuildInvaderState;
struct GuildInvaderDefenseObj;
// It is enough to declare this type for RewardOf to name it as its result, but code that calls
// RewardOf needs the full definition.
struct InvaderReward;
namespace proto {
struct GS_GUILD_INVADER_EVENT_START_ACK;
}

// Takes its place among the displays through the hooks for being built, opened, refreshed and
// closed, and supplies the title bar with MainTitle. The drawing is split into one Show method for
// each part of the window, so that a part can be redrawn alone. Between drawings the private
// fields keep the state and tier count last shown, and two handles of routines.
class GUI_GuildInvaderDefenseWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    // Background colours of the rounds that raise the guild's tier, lower it, or leave it unchanged.
    Setting<Color> ColorRoundBGTierUp{"ColorRoundBGTierUp"}, ColorRoundBGTierDown{"ColorRoundBGTierDown"},
        ColorRoundBGNormal{"ColorRoundBGNormal"};
    BoundGroup<GuildLogInfo> logInfo{"logInfo"};

    Bound<Sprite> sprTier{"sprTier"};
    Bound<UIButtonEx> btnTier{"btnTier"};
    Bound<SceneObject> goTierTooltip{"goTierTooltip"};
    // Both labels are looked up by a path through goTierTooltip, so if that object is renamed or
    // moved in the scene, these strings must change along with its own.
    Bound<Label> lblTierTooltipTitle{"goTierTooltip/lblTierTooltipTitle"},
        lblTierTooltipDesc{"goTierTooltip/lblTierTooltipDesc"};
    KeptUIEffect tierEffect{"goTierFXRoot"};

    Bound<Label> lblEventStateTitle{"lblEventStateTitle"}, lblEventStateTitleSub{"lblEventStateTitleSub"},
        lblEventStateDesc{"lblEventStateDesc"}, lblEventStateDescSub{"lblEventStateDescSub"},
        lblEventRound{"lblEventRound"}, lblEventPoint{"lblEventPoint"};
    Bound<UIButtonEx> btnEventStart{"btnEventStart"}, btnEventStartUnderR4{"btnEventStartUnderR4"},
        btnRewardPopup{"btnRewardPopup"};
    Bound<Label> lblEventStartUnderR4{"btnEventStartUnderR4/lblEventStartUnderR4"};

    Bound<SceneObject> goGroupRewardList{"goGroupRewardList"}, goGroupRewardResult{"goGroupRewardResult"},
        goRewardResultItemsParent{"goGroupRewardResult/goRewardResultItemsParent"},
        goRewardResultNoItemsParent{"goGroupRewardResult/goRewardResultNoItemsParent"};
    Bound<UISheet> sheetRewards{"goGroupRewardList/sheetRewards"},
        sheetRoundResults{"goGroupRewardResult/goRewardResultItemsParent/sheetRoundResults"},
        sheetRanking{"sheetRanking"};
    Bound<Label> lblRewardResultDesc{"goGroupRewardResult/lblRewardResultDesc"};

    std::string MainTitle() const override;
    bool UseAnyTouchInput() const override { return true; }

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;
    bool OnTouched(SceneObject* target, bool pressed) override;

private:
    // The log control is told which kind of log to show, and for this window that is fixed to the
    // defence.
    void ShowLog() { logInfo->Update(EnumGuildLogType::INVADER_DEFENSE); }
    void ShowState();
    void ShowStart();
    void ShowTier();
    void ShowRewards();
    void ShowResult(const GuildInvaderDefenseObj& defense);
    void ShowRanking();
    void NoticeTier();
    // Both tiers are passed by value, since a routine may still be running after its caller has
    // returned, when a reference could dangle.
    Routine PlayTierChange(std::int32_t before, std::int32_t now);
    Routine ShowTierToolTip();
    void PassTime();
    InvaderReward RewardOf(const GuildInvaderDefenseObj& defense, std::int64_t round) const;

    void OnClickTier();
    void OnClickLog();
    void OnClickRewards();
    void OnClickStart();
    void OnAnswer(const MessageBoxDefine::Feedback& answer);
    void OnStarted(const proto::GS_GUILD_INVADER_EVENT_START_ACK& answer);
    void OnDrag();

    // Starts as the enumeration's zero value, which stands until a state is stored.
    GuildInvaderState m_state{};  // when the rewards were last shown
    int m_tierChanges = 0;        // TierChangedCount at that time
    RoutineHandle m_toolTip, m_tierChange;
};

}  // namespace game
