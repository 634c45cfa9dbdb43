// What the game server answers about the map: where things are, who marches, and how it goes on.
#include "GameAnswers.h"
#include "SampleRows.h"
#include "core/Enums.h"
#include "net/Error.h"
#include "net/answer/GS_BATTLE.h"
#include "net/answer/GS_BUFF.h"
#include "net/answer/GS_CHRONICLE.h"
#include "net/answer/GS_EXPLORE.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/GS_FIRST.h"
#include "net/answer/GS_GUILD.h"
#include "net/answer/GS_LOG.h"
#include "net/answer/GS_RANK.h"
#include "net/answer/GS_SERVER.h"
#include "net/answer/GS_USER.h"
#include "net/messages/Protocol.h"
#include "net/proto/GS_BATTLE.h"
#include "net/proto/GS_CHRONICLE.h"
#include "net/proto/GS_EXPLORE.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_SERVER.h"
#include "net/proto/GS_USER.h"

namespace peer {

using namespace game;

// Puts the direct answer first and then one update for each march, in the order given. With no
// marches the result is the answer alone.
static std::vector<Answer> TellAll(Answer first, const std::vector<answer::INFO_FIELD_TASK>& marches) {
    std::vector<Answer> answers{std::move(first)};
    for (const auto& march : marches) {
        answers.push_back(Make(answer::GS_FIELD_TASK_UPDATE_NFY{.CompFieldTaskInfos = ToBytes(march)}));
    }
    return answers;
}

// The packet id picks the case, and the cases that read the message open it as the type belonging
// to that id, so the two must match. The first element returned is the reply or refusal, and what
// follows it tells the client about things that have changed. Changes are made before the answer
// is built, because the answer reads the state anew.
std::vector<Answer> GameAnswers::WorldAnswers(ePACKET_ID request, std::span<const std::uint8_t> message) {
    switch (request) {
        case ePACKET_ID::GS_FIELD_POS_SEARCH_REQ: {
            const auto& asked = *Open<proto::GS_FIELD_POS_SEARCH_REQ>(message);
            return {Make(answer::GS_FIELD_POS_SEARCH_ACK{.TargetObjID = m_field->At(asked.PosX(), asked.PosY()),
                                                         .PosX = asked.PosX(),
                                                         .PosY = asked.PosY(),
                                                         .FindType = asked.FindType()})};
        }
        // PosX and PosY are those of the player's base, not of the thing found, which goes out as
        // SearchTarget. When nothing of that category and kind turns up, the request is refused.
        case ePACKET_ID::GS_USER_FIND_FIELD_OBJECT_REQ: {
            const auto& asked = *Open<proto::GS_USER_FIND_FIELD_OBJECT_REQ>(message);
            const auto found =
                m_field->Find(static_cast<EnumCategory>(asked.Category()), static_cast<std::uint64_t>(asked.KIND()));
            if (found.empty()) return Refuse(request, true);
            return {Make(answer::GS_USER_FIND_FIELD_OBJECT_ACK{
                .PosX = m_field->Base().Pos_X, .PosY = m_field->Base().Pos_Y, .SearchTarget = found})};
        }
        case ePACKET_ID::GS_EXPLORE_MONSTER_CREATE_REQ: {
            // The present lairs go into the choice of ground, and the place must be known before
            // Find can put a lair there. Find may still come back empty, and then the request is
            // refused.
            const auto [x, y] = m_field->FreeGround(m_lairs.All());
            const auto found = m_lairs.Find(Open<proto::GS_EXPLORE_MONSTER_CREATE_REQ>(message)->KIND(), x, y);
            if (found.empty()) return Refuse(request, true);
            return {Make(answer::GS_EXPLORE_MONSTER_CREATE_ACK{.Pawns = found})};
        }
        case ePACKET_ID::GS_EXPLORE_MONSTER_DESTROY_REQ: {  // something else stands there
            const ObjID lair(Open<proto::GS_EXPLORE_MONSTER_DESTROY_REQ>(message)->ID());
            if (!m_lairs.Leave(lair)) return Refuse(request, true);
            return {Make(answer::GS_EXPLORE_MONSTER_DESTROY_ACK{.ID = lair})};
        }
        case ePACKET_ID::GS_FIELD_TASK_INFO_REQ: {
            const ObjID march(Open<proto::GS_FIELD_TASK_INFO_REQ>(message)->FieldTaskID());
            const auto rally = m_field->Rally(march, CastleLevel());
            // The test for members comes first, since Members[0] doesn't exist in an empty list. A
            // march without members is not refused: it is answered with IsRally false and an empty
            // list. A first member with RallyType 0 also gives IsRally false, but its members are
            // still sent.
            const bool isRally = !rally.Members.empty() && rally.Members[0].FieldTaskInfo.Get()->RallyType != 0;
            return {Make(answer::GS_FIELD_TASK_INFO_ACK{.IsRally = isRally, .Infos = rally.Members})};
        }
        // The answer just returns the id asked for. The news is in the updates behind it, which
        // cover all marches and not just that one.
        case ePACKET_ID::GS_FIELD_TASK_UPDATE_REQ:
            return TellAll(Make(answer::GS_FIELD_TASK_UPDATE_ACK{
                               .GameObjID = ObjID(Open<proto::GS_FIELD_TASK_UPDATE_REQ>(message)->GameObjID())}),
                           m_field->Marches());
        case ePACKET_ID::GS_FIELD_TASK_ACCELERATION_REQ: {
            const auto& asked = *Open<proto::GS_FIELD_TASK_ACCELERATION_REQ>(message);
            // No price means that this kind of item can't be used here. Price and means are
            // checked before Hurry, because Hurry changes the march and nothing here would undo
            // that.
            const auto price = m_boosts->PriceOf(asked.ItemKind());
            if (!price || !CanPay(*price)) return Refuse(request, true);
            const auto march = m_field->Hurry(ObjID(asked.FieldTaskID()), GameTimeMS());
            if (!march) return Refuse(request, true);
            // Paid only after Hurry has succeeded, so a march that can't be hurried costs nothing.
            // Supplies and Items are read after Pay and Take, so the client sees what is left.
            Pay(*price);
            m_boosts->Take(asked.ItemKind());
            return TellAll(Make(answer::GS_FIELD_TASK_ACCELERATION_ACK{.Asset = Supplies(), .Item = m_boosts->Items()}),
                           {*march});
        }
        case ePACKET_ID::GS_FIELD_TASK_MEMBER_SQUAD_RETURN_REQ:
            // Without helpers there is nobody to send back, so the request is refused and the
            // state stays as it is.
            if (m_field->Caller().Helpers().empty()) return Refuse(request, true);
            m_field->BeHelped(false);
            return {Make(answer::GS_FIELD_TASK_MEMBER_SQUAD_RETURN_ACK{})};
        case ePACKET_ID::GS_FIELD_TASK_RELAY_ACTION_CANCEL_REQ: {
            const ObjID march(Open<proto::GS_FIELD_TASK_RELAY_ACTION_CANCEL_REQ>(message)->FieldTaskID());
            // The number returned serves twice: above 0 it means success, and it is also sent as
            // the new maximum. With 2 the client gets CancelSuccess true, RelayActionMaxCount 2
            // and an update for each march. With 0 it gets an ordinary answer with CancelSuccess
            // false and no updates, not a refusal.
            const int wanted = m_field->FightOnce(march);
            return TellAll(Make(answer::GS_FIELD_TASK_RELAY_ACTION_CANCEL_ACK{
                               .CancelSuccess = wanted > 0, .RelayActionMaxCount = wanted, .FieldTaskID = march}),
                           wanted > 0 ? m_field->Marches() : std::vector<answer::INFO_FIELD_TASK>());
        }
        case ePACKET_ID::GS_FIELD_TASK_RALLY_MEMBER_CANCEL_REQ: {
            const ObjID march(Open<proto::GS_FIELD_TASK_RALLY_MEMBER_CANCEL_REQ>(message)->FieldTaskID());
            // SendHome returns the marches to be told about, and only these are sent on. An empty
            // list means that nothing was sent home.
            const auto gone = m_field->SendHome(march, GameTimeMS());
            if (gone.empty()) return Refuse(request, true);
            return TellAll(Make(answer::GS_FIELD_TASK_RALLY_MEMBER_CANCEL_ACK{.FieldTaskID = march}), gone);
        }
        case ePACKET_ID::GS_FIELD_TASK_CHANGE_COMBAT_ORDER_REQ: {
            const auto& asked = *Open<proto::GS_FIELD_TASK_CHANGE_COMBAT_ORDER_REQ>(message);
            // The swap takes no ids: the two from the request just go back in the answer. It has
            // to come before Rally, which then lists the members in their new order.
            if (!m_field->SwapOrder()) return Refuse(request, true);
            return {Make(
                answer::GS_FIELD_TASK_CHANGE_COMBAT_ORDER_ACK{.FirstTaskID = asked.FirstTaskID(),
                                                              .SecondTaskID = asked.SecondTaskID(),
                                                              .Members = m_field->Rally({}, CastleLevel()).Members})};
        }
        case ePACKET_ID::GS_FIELD_CITY_SIEGEWAR_REWARD_VERIFY_REQ: {
            constexpr std::int64_t kDay = 24 * 60 * 60;
            // The reset time is in seconds, at the end of the current day. Integer division drops
            // the part of the day gone by: 172,900,000 ms are 172,900 s, which is day 2, so the
            // reset is at 3 * 86,400 = 259,200. Exactly at the start of a day the result is a full
            // day ahead, so it is never already past.
            return {Make(answer::GS_FIELD_CITY_SIEGEWAR_REWARD_VERIFY_ACK{
                .Infos = {{.CityID = Siege::kCity, .CanDailyReward = m_field->City().HasReward()}},
                .NextDailyResetRealTime = (NowMS() / 1000 / kDay + 1) * kDay})};
        }
        case ePACKET_ID::GS_FIELD_CITY_SIEGEWAR_DAILY_REWARD_REQ: {
            const ObjID city(Open<proto::GS_FIELD_CITY_SIEGEWAR_DAILY_REWARD_REQ>(message)->GameObjID());
            const auto row =
                SampleRowOf("COMMON_SIEGE_INFO", "[TABLE]", {{"KIND", static_cast<std::int64_t>(city.KIND())}});
            // The row is needed for the list of rewards, so it is checked before TakeReward. A
            // city without a row is refused and its reward is not used up.
            if (city != Siege::kCity || !m_field->City().HasReward() || !row) return Refuse(request, true);
            m_field->City().TakeReward();
            const auto rewards = row->Things("DailyReward");
            for (const ObjID& reward : rewards) Give(reward);
            // Fetched after the rewards were given, so the amounts include them. The list is a
            // copy, and shortening it takes nothing from the player.
            auto items = Belongings();
            // Items stay if their ContentID matches that of a reward. Comparing whole ids could
            // miss them, since an ObjID holds more than the content, such as an amount.
            std::erase_if(items, [&](const auto& item) {  // all that it names is shown as won
                return std::ranges::count(rewards, item.ItemID.ContentID(), &ObjID::ContentID) == 0;
            });
            return {Make(answer::GS_FIELD_CITY_SIEGEWAR_DAILY_REWARD_ACK{
                .CityID = city,
                .Asset = Supplies(),
                .Item = std::move(items),
                .RewardInfo = answer::INFO_CITY_REWARD{.CityID = city}})};
        }
        case ePACKET_ID::GS_GUILD_ABANDON_CITY_REQ: {
            const ObjID city(Open<proto::GS_GUILD_ABANDON_CITY_REQ>(message)->GameObjID());
            if (city != Siege::kCity || !m_field->City().IsKept()) return Refuse(request, true);
            // Given up first, so that TellPlace describes the city and its tower as they are
            // afterwards. The tower is told as well because it changes along with the city.
            GiveUpCity();
            return {Make(answer::GS_GUILD_ABANDON_CITY_ACK{.GameObjID = city}), TellPlace(city),
                    TellPlace(Siege::kTower)};
        }
        case ePACKET_ID::GS_FIELD_CITY_SIEGEWAR_RESERVE_NEWMARK_REQ:
            return {Make(answer::GS_FIELD_CITY_SIEGEWAR_RESERVE_NEWMARK_ACK{})};
        case ePACKET_ID::GS_SERVER_INVASION_SIEGEWAR_HISTORY_REQ: {
            const auto sieges = Invasion::Sieges(m_field->City().Points());
            return {Make(answer::GS_SERVER_INVASION_SIEGEWAR_HISTORY_ACK{.HomeSeigeWar = sieges.HomeSeigeWar,
                                                                         .AwaySeigeWar = sieges.AwaySeigeWar})};
        }
        case ePACKET_ID::GS_SERVER_INVASION_MOVE_REQ: {  // from the war he is asked only whether he wants to go home
            const int server = Open<proto::GS_SERVER_INVASION_MOVE_REQ>(message)->TargetServerID();
            // At home, a target other than the war server is refused. The refusal goes out under
            // the NFY id, the same one that carries the success below, and not under the id of the
            // request.
            if (!m_field->IsAtWar() && server != Accounts::kWarServer)  // the neighbour's runs on no machine of ours
                return {Refusal(ePACKET_ID::GS_SERVER_INVASION_MOVE_NFY,
                                static_cast<int>(proto::Error::E_SERVER_INVASION_MOVE_TARGET_SERVER_INACTIVE))};
            // Turns the present state round. At home with kWarServer as target the player goes to
            // war. At war the target is not looked at and he goes home.
            m_field->GoToWar(!m_field->IsAtWar());
            return {Make(answer::GS_SERVER_INVASION_MOVE_NFY{})};
        }
        case ePACKET_ID::GS_CHRONICLE_WORLDMISSION_REQ:
            return {Make(answer::GS_CHRONICLE_WORLDMISSION_ACK{.WorldMission = m_chronicle.Missions(NowMS() / 1000)})};
        case ePACKET_ID::GS_CHRONICLE_WORLDMISSION_REWARD_REQ: {
            const int step = Open<proto::GS_CHRONICLE_WORLDMISSION_REWARD_REQ>(message)->ChronicleKIND();
            // The chronicle reckons in seconds, hence the division. An empty list of rewards is
            // the sign of refusal, and then nothing is given.
            const auto rewards = m_chronicle.Reward(step, NowMS() / 1000);
            if (rewards.empty()) return Refuse(request, true);
            for (const ObjID& reward : rewards) Give(reward);
            // Taken, Belongings and Supplies are read after Reward and Give, so they already count
            // this step and what it brought.
            return {Make(answer::GS_CHRONICLE_WORLDMISSION_REWARD_ACK{.ChronicleKIND = step,
                                                                      .WorldMissionHistory = m_chronicle.Taken(),
                                                                      .Item = Belongings(),
                                                                      .Assets = Supplies()})};
        }
        case ePACKET_ID::GS_RANK_SEASON_POINT_LIST_REQ:
            return {Make(m_war.Seasons(InRankings()))};
        // Nothing is worked out for a battle here: worker and turn frame go back as they came, and
        // the same holds for the sync below.
        case ePACKET_ID::GS_BATTLE_ORDER_REQ: {
            const auto& order = *Open<proto::GS_BATTLE_ORDER_REQ>(message);
            return {Make(
                answer::GS_BATTLE_ORDER_ACK{.FieldWorkerID = order.FieldWorkerID(), .TurnFrame = order.TurnFrame()})};
        }
        case ePACKET_ID::GS_BATTLE_SYNC_REQ: {
            const auto& turn = *Open<proto::GS_BATTLE_SYNC_REQ>(message);
            return {
                Make(answer::GS_BATTLE_SYNC_ACK{.FieldWorkerID = turn.FieldWorkerID(), .TurnFrame = turn.TurnFrame()})};
        }
        case ePACKET_ID::GS_FIRST_CONTENTS_GUIDE_COMPLETE_REQ:
            return {Make(answer::GS_FIRST_CONTENTS_GUIDE_COMPLETE_ACK{})};
        case ePACKET_ID::GS_FIRST_TIME_RECORD_ADD_REQ:
            return {Make(answer::GS_FIRST_TIME_RECORD_ADD_ACK{})};
        case ePACKET_ID::GS_BUFF_LIST_BY_CLIENT_REQ:
            return {Make(answer::GS_BUFF_LIST_BY_CLIENT_ACK{})};
        case ePACKET_ID::GS_USER_ENVIRONMENT_UPDATE_REQ: {
            const auto* const chosen = Open<proto::GS_USER_ENVIRONMENT_UPDATE_REQ>(message)->ActivePushOption();
            // Makes a new empty list even if the message has no options. So a player who has
            // switched all alarms off differs from one who has never sent a choice, and an earlier
            // choice doesn't linger.
            m_alarms.emplace();
            if (chosen) m_alarms->assign(chosen->ActivePushOption().begin(), chosen->ActivePushOption().end());
            return {Make(answer::GS_USER_ENVIRONMENT_UPDATE_ACK{})};
        }
        case ePACKET_ID::GS_USER_NEWMARK_DELETE_REQ: {
            // The ids are returned as deleted without a look at any state, so unknown ones are
            // confirmed too.
            const auto& marks = Open<proto::GS_USER_NEWMARK_DELETE_REQ>(message)->NewMarkID();
            return {Make(answer::GS_USER_NEWMARK_DELETE_ACK{.NewMarkID = {marks.begin(), marks.end()}})};
        }
        case ePACKET_ID::GS_USER_CONFIRM_RECOMMEND_GUILD_REQ:
            // Set once and not cleared here, so a repeated request changes nothing and gets the
            // same answer.
            m_hasHeardOfGuild = true;
            return {Make(answer::GS_USER_CONFIRM_RECOMMEND_GUILD_ACK{})};
        case ePACKET_ID::GS_LOG_PROFILE_REQ:
            return {Make(answer::GS_LOG_PROFILE_ACK{})};
        default:
            // An empty list is not a refusal: it says that the request is none of those handled
            // above.
            return {};
    }
}

}  // namespace peer
