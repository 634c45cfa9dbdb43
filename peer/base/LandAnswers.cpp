// What the game server answers about the land around the buildings, and who is there: animals, a prisoner, enemies.
#include <algorithm>

#include "core/Enums.h"
#include "net/answer/GS_ANIMAL.h"
#include "net/answer/GS_BOMB.h"
#include "net/answer/GS_BUILDING.h"
#include "net/answer/GS_DISTRICT.h"
#include "net/answer/GS_INVEN.h"
#include "net/answer/GS_PLUNDER.h"
#include "net/answer/GS_UNIT.h"
#include "net/proto/GS_ANIMAL.h"
#include "net/proto/GS_BOMB.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_DISTRICT.h"
#include "net/proto/GS_INVEN.h"
#include "net/proto/GS_MACHINEGUN.h"
#include "net/proto/GS_PLUNDER.h"
#include "net/proto/GS_SNIPERMODE.h"
#include "net/proto/GS_UNIT.h"
#include "peer/OnRequest.h"
#include "peer/Player.h"
#include "peer/Told.h"
#include "peer/base/Buildings.h"
#include "peer/base/Grounds.h"
#include "peer/base/PrisonCamp.h"
#include "peer/base/SecretService.h"
#include "peer/base/ShootingRange.h"
#include "peer/heroes/HeroCamp.h"
#include "peer/items/Boosts.h"
#include "peer/items/Purse.h"
#include "peer/missions/MissionAnswers.h"
#include "peer/missions/MissionBook.h"
#include "peer/player/Buffs.h"
#include "peer/player/Career.h"
#include "peer/player/Strength.h"
#include "peer/troops/Barrack.h"

namespace peer {

using namespace game;

// A lost battle is acknowledged and changes nothing. A win that Free refuses, because the district
// is already free or an earlier one is closed, gets no answer at all.
Answers OnRequest::GS_DISTRICT_BATTLE_COMPLETE_REQ(Player& me, const proto::GS_DISTRICT_BATTLE_COMPLETE_REQ& asked) {
    if (!asked.Win()) return {Make(answer::GS_DISTRICT_BATTLE_COMPLETE_ACK())};
    const auto rewards = me.grounds->Free(asked.KIND(), CastleLevel(me));
    if (rewards.empty()) return {};
    // Rewards are given before any answer is made, because Points and Supplies below must already
    // include them.
    for (const ObjID& reward : rewards) Give(me, reward);
    const auto districts = me.grounds->Districts(CastleLevel(me));
    me.told->districts = districts.size();
    // The last open district is taken for the one just won. That holds as long as the table lists
    // districts in ascending order and no later one is open yet.
    Answers answers{Changed(me, {.Assets = {me.camp->Points()}}), Changed(me, {.Assets = me.career->Points()}),
                    Make(answer::GS_DISTRICT_BATTLE_COMPLETE_ACK{.Win = true, .Asset = Supplies(me)}),
                    Make(answer::GS_DISTRICT_UPDATE_NFY{.District = {districts.back()}})};
    TellMoved(answers, me.missions->Do(EnumMissionCategory::DistrictUnlock, asked.KIND()));
    return answers;
}

// Take marks the find as taken, so it succeeds once per find. The handlers below call this before
// giving anything, and a repeated request gets neither reward nor answer.
static bool TakeAway(Player& me, const ObjID& found) {  // false: it has gone by itself
    if (!me.grounds->Take(found, GameTimeMS(me))) return false;
    me.told->found = {};
    return true;
}

// The answer carries the rewards both as a list and within the new supplies, so Give has to run
// before Supplies is read. Gone makes the entry that removes the animal from the client's land.
Answers OnRequest::GS_ANIMAL_REWARD_REQ(Player& me, const proto::GS_ANIMAL_REWARD_REQ& asked) {
    const ObjID animal(asked.ObjID());
    if (!TakeAway(me, animal)) return {};
    const auto rewards = Grounds::RewardFor(EnumEmotionType::Animal);
    for (const ObjID& reward : rewards) Give(me, reward);
    return {Make(answer::GS_ANIMAL_REWARD_ACK{
        .ObjID = animal, .Rewards = rewards, .Asset = Supplies(me), .Emotion = {Grounds::Gone(animal)}})};
}

// Shooting takes the animal away without a reward. As it uses up the same find,
// GS_ANIMAL_REWARD_REQ for this animal gets nothing afterwards.
Answers OnRequest::GS_ANIMAL_SHOT_REQ(Player& me, const proto::GS_ANIMAL_SHOT_REQ& asked) {
    const ObjID animal(asked.ObjID());
    if (!TakeAway(me, animal)) return {};
    return {Make(answer::GS_ANIMAL_SHOT_ACK{.ObjID = animal, .Emotion = {Grounds::Gone(animal)}})};
}

// Works like the animal's reward, but with the row for bombs. A bomb whose ten minutes are over
// gets no answer, even if the player was still busy with it.
Answers OnRequest::GS_BOMB_REMOVAL_RESULT_REQ(Player& me, const proto::GS_BOMB_REMOVAL_RESULT_REQ& asked) {
    const ObjID bomb(asked.ObjID());
    if (!TakeAway(me, bomb)) return {};
    const auto rewards = Grounds::RewardFor(EnumEmotionType::Bomb);
    for (const ObjID& reward : rewards) Give(me, reward);
    return {Make(answer::GS_BOMB_REMOVAL_RESULT_ACK{.ObjID = bomb,
                                                    .Result = true,  // whichever wire the player has cut
                                                    .Rewards = rewards,
                                                    .Asset = Supplies(me),
                                                    .Emotion = {Grounds::Gone(bomb)}})};
}

// The prison decides first whether the prisoner can work now, and only then is food added. The
// amount is kFood with the player's present buffs for collecting from prisoners.
static bool Work(Player& me) {  // false: the prisoner rests, or there is none
    if (!me.prison->Work(GameTimeMS(me))) return false;
    me.barrack->AddFood(static_cast<std::int64_t>(BuffsNow(me).Of(
        PrisonCamp::kFood, Buffs::kBuilding, EnumBuffCategory::CollectResource, EnumCategory::Prisoner)));
    return true;
}

// The prisoners and supplies are read after Work, so the answer shows the state that the work has
// left behind.
Answers OnRequest::GS_PLUNDER_LABOR_REQ(Player& me, const proto::GS_PLUNDER_LABOR_REQ&) {
    if (!Work(me)) return {};
    return {
        Make(answer::GS_PLUNDER_LABOR_ACK{.AtkPlunders = me.prison->Prisoners(GameTimeMS(me)), .Asset = Supplies(me)})};
}

// Has the same effect as GS_PLUNDER_LABOR_REQ, since both go through Work; only the type of the
// answer differs. A refusal to one therefore holds for the other at that moment.
Answers OnRequest::GS_PLUNDER_EXPLOIT_REQ(Player& me, const proto::GS_PLUNDER_EXPLOIT_REQ&) {
    if (!Work(me)) return {};
    return {Make(
        answer::GS_PLUNDER_EXPLOIT_ACK{.AtkPlunders = me.prison->Prisoners(GameTimeMS(me)), .Asset = Supplies(me)})};
}

// Releases first and lists the prisoners afterwards, so the list no longer shows the one set free.
// This answer is sent in any case.
Answers OnRequest::GS_PLUNDER_PAROLE_REQ(Player& me, const proto::GS_PLUNDER_PAROLE_REQ&) {
    me.prison->Release();
    return {Make(answer::GS_PLUNDER_PAROLE_ACK{.AtkPlunders = me.prison->Prisoners(GameTimeMS(me))})};
}

Answers OnRequest::GS_SNIPERMODE_SHOT_REQ(Player& me, const proto::GS_SNIPERMODE_SHOT_REQ& asked) {
    auto [shot, won] = me.range->Shoot(asked, GameTimeMS(me));
    for (const ObjID& reward : won) Give(me, reward);
    // Belongings is read only after the rewards were given, so that it includes them. A shot that
    // wins nothing leaves Rewards as Shoot returned it.
    if (!won.empty()) shot.Rewards = Belongings(me);
    return {Make(shot)};
}

Answers OnRequest::GS_INVEN_SNIPER_USE_ITEM_REQ(Player& me, const proto::GS_INVEN_SNIPER_USE_ITEM_REQ& asked) {
    // The count comes from the client and is kept between 1 and 100: 0 becomes 1, and 500 becomes
    // 100.
    const auto count = std::clamp<std::int64_t>(asked.Count(), 1, 100);
    // Payment comes before the bullets, so a player who can't pay gets neither bullets nor an
    // answer.
    if (!Pay(me, {.gold = ShootingRange::kGoldForBullets})) return {};
    me.range->AddBullets(count);
    answer::GS_INVEN_SNIPER_USE_ITEM_ACK bought{.Consumption = asked.ItemID(), .Asset = Supplies(me)};
    // The range keeps its own assets apart from the supplies. They are appended so that one list
    // shows both the gold paid and the new bullets.
    for (const auto& asset : me.range->Assets()) bought.Asset.push_back(asset);
    return {Make(bought)};
}

Answers OnRequest::GS_MACHINEGUN_MODE_REWARD_REQ(Player& me, const proto::GS_MACHINEGUN_MODE_REWARD_REQ& asked) {
    // Rest takes seconds, while game time is in milliseconds. It is called before Exert so that
    // the points are brought up to the present before the match is charged, and Points is read
    // after both.
    me.boosts->Rest(me.career->Level(), GameTimeMS(me) / 1000);
    me.boosts->Exert(kMatch);
    return {Make(me.range->Reward(asked)), Changed(me, {.Assets = me.boosts->Points()})};
}

// Begin both checks and starts the mission. If it returns nothing, the request stays unanswered.
Answers OnRequest::GS_UNIT_MISSION_REQ(Player& me, const proto::GS_UNIT_MISSION_REQ& asked) {
    if (const auto begun = me.secrets->Begin(asked, GameTimeMS(me))) {
        return {Make(answer::GS_UNIT_MISSION_ACK{.KIND = begun->KIND, .UnitMissions = {*begun}})};
    }
    return {};
}

Answers OnRequest::GS_UNIT_MISSION_CANCEL_REQ(Player& me, const proto::GS_UNIT_MISSION_CANCEL_REQ& asked) {
    const ObjID mission(asked.MissionObjID());
    // The center is described only after the mission was called back, so the answer shows it
    // without that mission.
    if (!me.secrets->CallBack(mission)) return {};
    return {Make(answer::GS_UNIT_MISSION_CANCEL_ACK{
        .MissionObjID = mission, .Building = {me.secrets->Center(LevelOf(me, eBuildingKind::OPERATIONCENTER))}})};
}

Answers OnRequest::GS_UNIT_MISSION_REWARD_REQ(Player& me, const proto::GS_UNIT_MISSION_REWARD_REQ& asked) {
    const ObjID mission(asked.MissionObjID());
    const auto spoils = me.secrets->Reward(mission, GameTimeMS(me), BuffsNow(me));
    if (!spoils) return {};
    // Both lists are brought to the player in the same way, but the answer names them separately.
    // The loop goes over pointers to avoid copying them.
    for (const auto* const brought : {&spoils->rewards, &spoils->bonus}) {
        for (const ObjID& reward : *brought) Bring(me, reward);
    }
    return {Make(answer::GS_UNIT_MISSION_REWARD_ACK{
        .MissionObjID = mission,
        .Building = {me.secrets->Center(LevelOf(me, eBuildingKind::OPERATIONCENTER))},
        .Asset = Supplies(me),
        .Item = {me.secrets->Weapon()},
        .Rewards = spoils->rewards,
        .AddRewards = spoils->bonus})};
}

Answers OnRequest::GS_UNIT_MISSION_REFRESH_REQ(Player& me, const proto::GS_UNIT_MISSION_REFRESH_REQ&) {
    // The price is worked out and paid before OfferOthers replaces the offers. If Pay fails, the
    // old offers stay.
    if (!Pay(me, me.secrets->PriceOfOthers(GameTimeMS(me)))) return {};
    me.secrets->OfferOthers(GameTimeMS(me));
    return {Make(answer::GS_UNIT_MISSION_REFRESH_ACK{
        .Building = me.secrets->Center(LevelOf(me, eBuildingKind::OPERATIONCENTER)), .Asset = Supplies(me)})};
}

Answers OnRequest::GS_BUILDING_TREASURE_BUFF_USE_REQ(Player& me,
                                                     const proto::GS_BUILDING_TREASURE_BUFF_USE_REQ& asked) {
    const ObjID weapon(asked.TreasureID());
    // Use returns the timed task it has started, or nothing if the weapon can't be used. Weapon is
    // read afterwards, so the answer shows its state after the use.
    const auto work = me.secrets->Use(weapon, GameTimeMS(me), BuffsNow(me));
    if (!work) return {};
    return {Make(answer::GS_BUILDING_TREASURE_BUFF_USE_ACK{.Items = {me.secrets->Weapon()}, .TimedTasks = {*work}})};
}

}  // namespace peer
