// Shows who leads a ranking, and the player's own place. Some rankings have more: the rewards for an event's points, or
// the winners of the arena's past seasons.
//     Open<GUI_RankDetailWindow>({.ranking = RankingManager::KIND_COMMANDER_RANK});
#pragma once
#include "model/battles/GlobalPvpBattleManager.h"
#include "model/battles/RankingManager.h"
#include "ui/controls/Controls.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/player/PlayerTag.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {
namespace gen {
struct COMMON_RANKING_INFO_TABLE;
}
namespace proto {
struct GS_GUILD_BASE_INFO_ACK;
struct GS_RANK_LIST_ACK;
}  // namespace proto

class GUI_RankDetailWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    enum Tab { REWARD, RANKING, GLOBAL_PVP_HALL_OF_FAME };
    struct PARAM {
        std::int64_t ranking = 0;  // kind in COMMON_RANKING_INFO
        Tab tab = RANKING;
        bool showTabButtons = false, showRewardButton = false;
        std::int64_t rewardGroup = 0;  // for the REWARD tab: the EnumEventCategory of the points
    };

    struct Holder {  // a player or guild in the ranking
        RankingObj ranker;
        std::int64_t ranking = 0;
        bool isOwn = false;      // the player or the player's guild
        std::int32_t risen = 0;  // how many places the player has climbed; negative: fallen
    };
    struct HolderView {
        Bound<Label> lbl_Name{"lbl_Name"}, lbl_Power{"lbl_Power"}, lbl_Rank{"lbl_Rank"}, lbl_ServerID{"lbl_ServerID"};
        Bound<SceneObject> go_User{"go_User"}, go_Guild{"go_Guild"};
        Bound<Sprite> spr_UserImg{"go_User/spr_UserImg"};
        Bound<CustomPortrait> customPortrait{"go_User/customPortrait"};
        Bound<Sprite> spr_GuildImg{"go_Guild/spr_GuildImg"}, spr_GuildImgBack{"go_Guild/spr_GuildImgBack"};
        Bound<GUI_RankSlotWrapper> wrapper_Rank{"wrapper_Rank"};
        Bound<Sprite> spr_RankTrend{"spr_RankTrend"}, spr_RankNoChange{"spr_RankNoChange"}, spr_Select{"spr_Select"};

        void Show(const Holder& holder) const;
    };
    struct TopRanker {  // one of the first three, who aren't in the list
        BoundGroup<HolderView> holder{""};
        Bound<Button> btn_Ranker{""};
    };
    class HolderBlock final : public UISheetBlock<Holder> {
    public:
        BoundGroup<HolderView> holder{""};
        Bound<Label> m_lblRankTrend{"m_lblRankTrend"};
        Bound<Sprite> m_sprPower{"m_sprPower"};

    protected:
        void OnUpdatedBlock(const Holder& row) override;
    };
    Tabs tabs{"m_objTabButtons/m_btnTab", "m_objPage", 3, "m_objTabButtons/m_marks"};
    Bound<SceneObject> m_objTabButtons{"m_objTabButtons"};
    static constexpr std::size_t kTop = 3;
    BoundGroups<TopRanker> m_TopRanker{"m_objTopLeft/m_TopRanker", kTop};
    Bound<UISheet> m_sheetRankerList{"m_objPage1/m_sheetRankerList"};
    Bound<Label> m_lblNoRankerNotice{"m_lblNoRankerNotice"};

    // The player's own place
    Bound<SceneObject> m_objLeftInfo{"m_objLeftInfo"}, m_objTopLeft{"m_objTopLeft"};
    Bound<SceneObject> m_objMyRank{"m_objLeftInfo/m_objMyRank"}, m_objPower{"m_objLeftInfo/m_objPower"};
    Bound<Label> m_lblMyRank{"m_objLeftInfo/m_objMyRank/m_lblMyRank"};
    Bound<Label> m_lblMyRankTrend{"m_objLeftInfo/m_objMyRank/m_lblMyRankTrend"};
    Bound<Sprite> m_sprRankTrend{"m_objLeftInfo/m_objMyRank/m_sprRankTrend"};
    Bound<Sprite> m_sprRankNoChange{"m_objLeftInfo/m_objMyRank/m_sprRankNoChange"};
    Bound<Label> m_lblMyPower{"m_objLeftInfo/m_objPower/m_lblMyPower"};
    Bound<Label> m_lblMyPowerTitle{"m_objLeftInfo/m_objPower/m_lblMyPowerTitle"};
    Bound<GUI_RankSlotWrapper> rankSlot{"m_objLeftInfo/rankSlot"};
    Bound<SceneObject> m_objPortrait{"m_objLeftInfo/m_objPortrait"}, m_objGuildIcon{"m_objLeftInfo/m_objGuildIcon"};
    Bound<Sprite> m_sprPortrait{"m_objLeftInfo/m_objPortrait/m_sprPortrait"};
    Bound<CustomPortrait> m_CustomPortrait{"m_objLeftInfo/m_objPortrait/m_CustomPortrait"};
    Bound<Sprite> m_sprGuildSymbol{"m_objLeftInfo/m_objGuildIcon/m_sprGuildSymbol"};
    Bound<Sprite> m_sprGuildFlag{"m_objLeftInfo/m_objGuildIcon/m_sprGuildFlag"};
    Bound<SceneObject> m_objNoGuild{"m_objLeftInfo/m_objNoGuild"};  // guild rankings: shown to a player without a guild
    Bound<UIButtonEx> m_btnOpenGuildJoinPopup{"m_objLeftInfo/m_objNoGuild/m_btnOpenGuildJoinPopup"};

    // Time until the season ends, and the rewards
    Bound<SceneObject> m_objSeasonTime{"m_objSeasonTime"};
    Bound<Label> m_lblSeasonTime{"m_objSeasonTime/m_lblSeasonTime"};
    Bound<UIButtonEx> m_btnShowRankingReward{"m_btnShowRankingReward"};
    Bound<UIButtonEx> m_btnShowAchievementReward{"m_objPage0/m_btnShowAchievementReward"};

    class RewardBlock final : public UISheetBlock<ObjID> {
    public:
        BoundGroup<ItemSlot> itemSlot{"itemSlot"};
        Bound<Label> lbl_quantity{"lbl_quantity"}, lbl_point{"lbl_point"};  // name and amount

    protected:
        void OnUpdatedBlock(const ObjID& reward) override;
    };
    struct RewardStep {
        Bound<Label> m_lblTitleStep{"m_lblTitleStep"}, m_lblTitleStepPoint{"m_lblTitleStepPoint"};
        Bound<UISheet> m_sheetReward{"m_sheetReward"};
    };
    BoundGroups<RewardStep> rewardSteps{"m_objPage0/rewardStep", 3};

    class WinnerBlock final : public UISheetBlock<PvpRecord> {  // who won a past season of the arena
    public:
        BoundGroup<PlayerTag> player{""};
        Bound<Label> lbl_season{"lbl_season"}, lbl_level{"lbl_level"}, lbl_serverID{"lbl_serverID"};
        Bound<Label> lbl_winningPoint{"lbl_winningPoint"};
        Bound<SceneObject> obj_guildImage{"obj_guildImage"};
        Bound<Sprite> spr_guildImage{"obj_guildImage/spr_guildImage"};
        Bound<Sprite> spr_guildImageBack{"obj_guildImage/spr_guildImageBack"};

    protected:
        void OnUpdatedBlock(const PvpRecord& winner) override;
    };
    Bound<UISheet> m_sheetGlobalPvpRankerList{"m_objPage2/m_sheetGlobalPvpRankerList"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool opening) override;

private:
    using Row = gen::COMMON_RANKING_INFO_TABLE;
    const Row* Ranking() const;  // null: unknown ranking
    bool IsOf(EnumRankingTargetKind target) const;
    bool Counts(EnumRankingPointType points) const;
    std::int32_t Kind() const { return static_cast<std::int32_t>(m_param.ranking); }

    void Begin();
    void OnTab(int tab);
    void Ask();
    void ShowAll();
    void ShowRankers();
    void ShowWinners();
    void ShowRewards();
    void ShowOwn();
    void ShowNotice(bool isEmpty);
    void ShowSeasonTime();
    std::string WeekLeft();
    void GoToOwn();

    void OnRankers(const proto::GS_RANK_LIST_ACK& answer);
    void OnWinners();
    void OnTopRanker(int place);
    void OnHolder(Holder& row);
    void OnWinner(PvpRecord& winner);
    void OnRanker(const RankingObj& ranker);
    void OnGuild(const proto::GS_GUILD_BASE_INFO_ACK& answer);
    PARAM WayBack() const;
    void OnClickReward();
    void OnClickJoinGuild();

    PARAM m_param;
    bool m_hasRankers = false, m_hasWinners = false;  // have arrived since the window opened
    std::int64_t m_weeklyReward = 0;  // ranking that names the reward for the week's highest battle power; 0: none
    std::uint64_t m_askedGuild = 0;
};

}  // namespace game
