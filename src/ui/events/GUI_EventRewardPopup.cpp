/*
 * Fills two tabs in one of two modes, and the sign of rankingKind chooses: above zero they hold
 * the ranking and its rewards, otherwise the guild's rounds and the player's own points. The
 * reward lists are put together from tables at each drawing, while the ranking needs an answer
 * from the server. AskForRankers sends for it, OnRankers sets m_hasRankers, and ShowAll keeps the
 * ranking hidden until then. ShowAll is the one place that decides which sheet is visible.
 */
#include "ui/events/GUI_EventRewardPopup.h"

#include <algorithm>

#include "data/shown/Amount.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_GUILD_INVADER_EVENT_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/guild/GuildInvaderEventContainer.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"
#include "net/proto/GS_RANK.h"
#include "requests/Battles.h"

namespace game {

static constexpr std::string_view kPlaceSprites = "SPR_COMMON_TOP_RANK_ICON_0{0}";

static std::vector<RankReward> RoundRewards() {
    const auto defense = MyGuild::GuildInvaderEventContainer().Defense();
    // Sorting pointers spares copying the table's rows and leaves the table as it is. Rounds with
    // the same UIRank keep their table order.
    std::vector<const COMMON_GUILD_INVADER_EVENT_INFO::tagRANK*> rounds;
    for (const auto& round : COMMON_GUILD_INVADER_EVENT_INFO::Instance().GetRANK()) rounds.push_back(&round);
    std::ranges::stable_sort(rounds, {}, [](const auto* round) { return round->UIRank; });
    std::vector<RankReward> rows;
    for (const auto* const round : rounds) {
        // Without a current defence no round is marked as the player's own.
        rows.push_back({.name = Util::TextFormat("GUILD_UI_NPCDEFENCE_EVENTSTEP_DESC", round->UIRank),
                        .rewards = {round->Rewards.begin(), round->Rewards.end()},
                        .isOwn = defense && defense->RewardRoundKIND == round->KIND});
    }
    return rows;
}
static std::vector<RankReward> PersonalRewards() {
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    // A player without a member entry counts as having 0 points, so a step that starts at 0 would
    // still be marked as theirs.
    const std::int64_t points = me ? me->InvaderDefDaily : 0;
    std::vector<const COMMON_GUILD_INVADER_EVENT_INFO::tagMEMBERREWARD*> steps;
    for (const auto& step : COMMON_GUILD_INVADER_EVENT_INFO::Instance().GetMEMBERREWARD()) steps.push_back(&step);
    std::ranges::stable_sort(steps, {}, [](const auto* step) { return step->PointMin; });
    std::vector<RankReward> rows;
    for (const auto* const step : steps) {
        // Both ends belong to the step: with a range of 100 to 199, 100 and 199 are both the
        // player's own, and 200 isn't. The name gives just the lower end.
        rows.push_back({.name = Util::TextFormat("GUILD_NPCDEFENCE_POINT_REWARD_BLOCK_DESC",
                                                 Util::MakeAmountString(step->PointMin, {.fullset = true})),
                        .rewards = {step->Rewards.begin(), step->Rewards.end()},
                        .isOwn = step->PointMin <= points && points <= step->PointMax});
    }
    return rows;
}

void GUI_EventRewardPopup::OnBuilt() {
    using Me = GUI_EventRewardPopup;
    TakeParam(m_param);
    Asks(&Me::AskForRankers);
    Draws(&Me::ShowAll,
          {ID::UPDATE_DATA_BASE_INFO_RANKING, ID::DATA_BASE_INFO_GUILD_MEMBER, ID::DATA_BASE_INFO_GUILD_INVADER_EVENT});
    tabs.Bind(this, &Me::OnTab);
    ReceivePacket(&Me::OnRankers);
    ReceivePacket(&Me::OnBest);
}
void GUI_EventRewardPopup::OnOpened(const Param&) {
    // A negative selection means that no tab has been chosen yet, and becomes the first tab.
    tabs.Select(std::max(tabs.Selected(), 0));  // the tab of the last time
    // The popup can be opened again for another ranking, so an earlier answer must not count for
    // this one.
    m_hasRankers = false;
}
void GUI_EventRewardPopup::AskForRankers() {
    if (m_param.rankingKind > 0)
        AskOnce<proto::GS_RANK_LIST_ACK>(SendHandle::SendGS_RANK_LIST_REQ, m_param.rankingKind);
}

// Neither argument is looked at, so an error also ends the waiting: the list then appears with
// whatever rankers are known.
void GUI_EventRewardPopup::OnRankers(const proto::GS_RANK_LIST_ACK*, const IPACKET_ERROR*) {
    m_hasRankers = true;
    ShowAll();
}
// Windows below this one ask only for the best, who then replace the whole list.
void GUI_EventRewardPopup::OnBest(const proto::GS_RANK_SIMPLE_ACK&) {
    // If the full list is already on its way, its answer will replace the short one, and a second
    // request isn't needed.
    if (!IsAsking<proto::GS_RANK_LIST_ACK>()) AskForRankers();
}

void GUI_EventRewardPopup::ShowAll() {
    const bool isOfGuild = m_param.rankingKind <= 0;
    Util::TextTo(lbl_Title, isOfGuild ? "GUILD_UI_MAIL_REWARD_NPCDEFENCE_TITLE" : "COMMON_BUTTON_RANKING_REWARD_INFO");
    Util::TextTo(lblTab[0], isOfGuild ? "GUILD_UI_NPCDEFENCE_REWARDINFO_TITLE" : "COMMON_UI_BUTTON_RANKING");
    Util::TextTo(lblTab[1], isOfGuild ? "GUILD_UI_NPCDEFENCE_SOLOREWARDINFO_TITLE" : "COMMON_UI_BUTTON_REWARD");
    const bool isRanking = !isOfGuild && tabs.Selected() == 0;
    Show(sheet_Ranking, isRanking && m_hasRankers);  // until the answer, the list may be short and lack the player
    Show(lbl_MyRanking, isRanking && m_hasRankers);
    Show(sheet_Reward, !isRanking);
    // The ranking tab ends here, so the reward sheet keeps its old rows while it is hidden.
    if (isRanking) return ShowRankers();
    // With a ranking, this is reached on the second tab alone. Without one, the first tab lists
    // the rounds and the second the personal steps.
    sheet_Reward->SetItems<RankReward::Block>(!isOfGuild             ? RankRewards(m_param.rewardKind, kPlaceSprites)
                                              : tabs.Selected() == 0 ? RoundRewards()
                                                                     : PersonalRewards());
}

namespace {
class RankerRow final : public RankerView::Block {
    void OnUpdatedBlock(const Ranker& shown) override {
        Block::OnUpdatedBlock(shown);
        // The base class fills the row first, then the top three get a sprite of their own: rank 2
        // turns the pattern into SPR_COMMON_TOP_RANK_ICON_02.
        if (shown.rank <= 3) Util::SpriteTo(ranker->sprRank, *Format(kPlaceSprites, shown.rank));
    }
};
}  // namespace
void GUI_EventRewardPopup::ShowRankers() {
    std::vector<Ranker> rankers = RankersOf(m_param.rankingKind);
    // The player's rank has to be read before the list is moved into the sheet below, because own
    // points into that list. A player who isn't in it gets the text for being out of the ranking.
    const auto own = std::ranges::find(rankers, static_cast<std::uint64_t>(User::UserID()), &Ranker::id);
    lbl_MyRanking->text = own == rankers.end() ? Util::Text("MISSION_EVENT_MISSION_OUT_OF_RANKING")
                                               : Util::TextFormat("MISSION_EVENT_MISSION_MY_RANKING", own->rank);
    sheet_Ranking->SetItems<RankerRow>(std::move(rankers));
}
// ShowAll comes first, so that the search runs over the rows of the new tab. It then scrolls to
// the player's own row, or to the top if the search returns a negative index.
void GUI_EventRewardPopup::OnTab(int) {
    ShowAll();
    const int own = sheet_Reward->FindItemIndexByData<RankReward>([](const RankReward& row) { return row.isOwn; });
    sheet_Reward->SetViewPositionToItemAt(std::max(own, 0));
}

static const Named<GUI_EventRewardPopup> s_named;

}  // namespace game
