// What the game server answers about adverts that the player watches for a reward.
#include "core/Enums.h"
#include "net/answer/GS_ADVERTISE.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/answer/INFO_TIMEDTASK.h"
#include "net/proto/GS_ADVERTISE.h"
#include "peer/Clock.h"
#include "peer/OnRequest.h"
#include "peer/Player.h"
#include "peer/SampleRows.h"
#include "peer/base/Buildings.h"
#include "peer/base/ShootingRange.h"
#include "peer/events/Adverts.h"
#include "peer/field/FieldNews.h"
#include "peer/items/Inventory.h"
#include "peer/items/Purse.h"
#include "peer/missions/MissionBook.h"

namespace peer {

using namespace game;

// Gives the "First" rewards of this kind when the advert was watched to its end. An empty result
// means that the request has another type, or that there is nothing to give, and the caller then
// answers nothing.
static Answers DoubleFirstKill(Player& me, const proto::GS_ADVERTISE_DOUBLE_REWARD_REQ& asked) {
    constexpr auto kType = EnumAdvertiseType::FirstKillReward;
    const bool isSeen = asked.Command() == static_cast<int>(EnumAdCommand::Complete);
    const auto rewards = Rewards(asked.KIND(), "First");
    // HasWatched must be asked before Watch, which records the advert itself. Watch records it
    // only when it is complete, so the player may start it repeatedly but is paid once for each
    // kind.
    if (asked.Type() != static_cast<int>(kType) || rewards.empty() || me.adverts->HasWatched(kType, asked.KIND())) {
        return {};
    }
    const auto advert = me.adverts->Watch(kType, asked.KIND(), asked.OwnerContentID(), isSeen, NowMS() / 1'000);
    Answers answers{Make(answer::GS_ADVERTISE_DOUBLE_REWARD_ACK{
        .AdvertiseReward = advert, .Type = asked.Type(), .Command = asked.Command()})};
    if (!isSeen) return answers;
    for (const ObjID& reward : rewards) Give(me, reward);
    answers.push_back(Changed(me, {.Assets = Supplies(me), .Items = Belongings(me)}));
    return answers;
}

Answers OnRequest::GS_ADVERTISE_REWARD_REQ(Player& me, const proto::GS_ADVERTISE_REWARD_REQ& asked) {
    const auto watched = me.adverts->Watch(asked, NowMS() / 1000, Giver(me));
    if (!watched) return {};
    // Watch has already handed out the rewards through Giver, so Belongings includes them. The
    // changed items go out ahead of the answer about the advert.
    return {Changed(me, {.Items = Belongings(me)}), Make(*watched)};
}

Answers OnRequest::GS_ADVERTISE_DOUBLE_REWARD_REQ(Player& me, const proto::GS_ADVERTISE_DOUBLE_REWARD_REQ& asked) {
    // The two attempts accept different types, so a request is recorded by one of them at most.
    // This one only notes the doubling for later, while DoubleFirstKill pays at once.
    if (const auto watched = me.adverts->Watch(asked, NowMS() / 1000)) return {Make(*watched)};
    if (auto doubled = DoubleFirstKill(me, asked); !doubled.empty()) return doubled;
    return {};
}

Answers OnRequest::GS_ADVERTISE_REFRESH_REQ(Player& me, const proto::GS_ADVERTISE_REFRESH_REQ&) {
    return {Make(answer::GS_ADVERTISE_REFRESH_ACK{.Refresh = true, .AdvertiseReward = me.adverts->All()})};
}

Answers OnRequest::GS_ADVERTISE_REWARD_NEWMARK_REQ(Player&, const proto::GS_ADVERTISE_REWARD_NEWMARK_REQ& asked) {
    // Stores nothing. The number is turned into the same kind of ID that Adverts::All gives to
    // daily adverts.
    return {Make(answer::GS_ADVERTISE_REWARD_NEWMARK_ACK{
        .ConfirmID = ObjID(EnumAdvertiseType::DailyReward, asked.ConfirmedID())})};
}

static bool IsSeen(int command) {  // whether the player has watched the advert to its end
    return command == static_cast<int>(EnumAdCommand::Complete);
}

// This advert shortens a work in progress, such as a construction.
Answers OnRequest::GS_ADVERTISE_ACCEL_REWARD_REQ(Player& me, const proto::GS_ADVERTISE_ACCEL_REWARD_REQ& asked) {
    constexpr std::int64_t kSaved = 5 * 60 * 1'000;  // as COMMON_ADVERTISE_INFO says
    // Looked up before Watch, so that no advert is recorded for work that does not exist. The
    // pointer leads to the work itself, so the new EndTime below stays in force.
    answer::INFO_TIMEDTASK* const work = FindWork(me, asked.TaskUID());
    if (!work) return {};
    const auto advert = me.adverts->Watch(EnumAdvertiseType::Accelerator, asked.KIND(), asked.OwnerContentID(),
                                          IsSeen(asked.Command()), NowMS() / 1'000);
    Answers answers{Make(answer::GS_ADVERTISE_ACCEL_REWARD_ACK{
        .AdvertiseReward = advert, .Command = asked.Command(), .TaskUID = asked.TaskUID()})};
    if (!IsSeen(asked.Command())) return answers;
    // Times are in milliseconds here. With 8 minutes left, 3 remain; with 2 minutes left, the work
    // ends now and not 3 minutes in the past.
    work->EndTime = std::max<std::int64_t>(work->EndTime - kSaved, GameTimeMS(me));
    answers.push_back(Changed(me, {.TimedTask = {*work}}));
    // Has to follow the new EndTime, which may just have completed the work. What it adds comes
    // after the changed task in the answers.
    TellReady(me, answers);
    return answers;
}

// This advert brings bullets for the player's rifle.
Answers OnRequest::GS_ADVERTISE_ITEM_REWARD_REQ(Player& me, const proto::GS_ADVERTISE_ITEM_REWARD_REQ& asked) {
    constexpr auto kType = EnumAdvertiseType::SniperBullet;
    // Checked before Watch, so that a request of another type leaves no record.
    if (asked.Type() != static_cast<int>(kType)) return {};
    const auto advert =
        me.adverts->Watch(kType, asked.KIND(), asked.OwnerContentID(), IsSeen(asked.Command()), NowMS() / 1'000);
    Answers answers{Make(answer::GS_ADVERTISE_ITEM_REWARD_ACK{
        .AdvertiseReward = advert, .Type = asked.Type(), .Command = asked.Command()})};
    if (!IsSeen(asked.Command())) return answers;
    // Starting the advert returned above, so five bullets are added only for one watched to its
    // end.
    me.range->AddBullets(5);
    answers.push_back(Changed(me, {.Assets = me.range->Assets()}));
    return answers;
}

Answers OnRequest::GS_ADVERTISE_LIMITED_REWARD_REQ(Player& me, const proto::GS_ADVERTISE_LIMITED_REWARD_REQ& asked) {
    constexpr auto kType = EnumAdvertiseType::SpecialReward;
    const auto row = SampleRowOf("COMMON_ADVERTISE_INFO", "[ITEMTYPETABLE]",
                                 {{"KIND", asked.KIND()}, {"Type", static_cast<std::int64_t>(kType)}});
    // Watch starts the time limit of the offer at its first call, so it is not called when the
    // table has no row with the rewards. An offer therefore implies a row, which is used below
    // without another check. Once the offer is taken, Watch returns nothing, so a second Complete
    // gives no rewards.
    const auto offer = row ? me.adverts->Watch(asked, NowMS() / 1'000) : std::nullopt;
    if (!offer) return {};
    Answers answers{Make(answer::GS_ADVERTISE_LIMITED_REWARD_ACK{
        .AdvertiseReward = *offer, .Command = asked.Command(), .AdViewState = asked.AdViewState()})};
    if (!IsSeen(asked.Command())) return answers;
    for (const ObjID& reward : row->Things("Rewards")) Give(me, reward);
    answers.push_back(Changed(me, {.Items = me.bag->Pieces()}));
    return answers;
}

// This advert brings all the rewards that a chapter offers, instead of one.
Answers OnRequest::GS_ADVERTISE_MISSION_REWARD_REQ(Player& me, const proto::GS_ADVERTISE_MISSION_REWARD_REQ& asked) {
    const ObjID mission(static_cast<std::uint64_t>(asked.MissionID()));
    // The rewards are taken before the advert is recorded: if the mission has none to give, the
    // request ends without a trace in Adverts. A request that only starts the advert leaves the
    // mission as it is.
    if (IsSeen(asked.Command())) {
        const auto rewards = me.missions->Reward(mission, MissionBook::Choice::All);
        if (rewards.empty()) return {};
        for (const ObjID& reward : rewards) Give(me, reward);
    }
    const auto advert =
        me.adverts->Watch(EnumAdvertiseType::ChapterMissionReward, static_cast<std::int64_t>(mission.KIND()),
                          asked.OwnerContentID(), IsSeen(asked.Command()), NowMS() / 1'000);
    Answers answers{Make(answer::GS_ADVERTISE_MISSION_REWARD_ACK{
        .AdvertiseReward = advert, .Command = asked.Command(), .MissionID = asked.MissionID()})};
    if (!IsSeen(asked.Command())) return answers;
    // Put in front, so that the client gets the missions first, then the answer about the advert,
    // then the supplies and items. All is read after Reward and so shows its effect.
    answers.insert(answers.begin(), Make(answer::GS_SCHEDULE_UPDATE_NFY{.Missions = me.missions->All()}));
    answers.push_back(Changed(me, {.Assets = Supplies(me), .Items = Belongings(me)}));
    return answers;
}

}  // namespace peer
