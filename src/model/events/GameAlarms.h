// The next alarm of each kind: when it is due, and what it tells the player.
#pragma once
#include "model/events/AlarmManager.h"

namespace game {

std::optional<Alarm> NextSiegeAlarm();        // five minutes before a siege, and at its beginning
std::optional<Alarm> NextSiegeEndAlarm();     // at the end of a siege
std::optional<Alarm> NextCityRewardAlarm();   // when the guild's cities have a new reward for the player
std::optional<Alarm> NextInvasionAlarm();     // when a round of a server invasion begins
std::optional<Alarm> NextAchieveHeroAlarm();  // when the hero that the player will win is near
std::optional<Alarm> NextItemBuffAlarm();     // a buff or the shield is about to run out
std::optional<Alarm> NextTreasureBuffAlarm();
void AskForBuffAlarms();  // call when the player's buffs have changed

struct InvasionRound {
    int round = 0;
    DateTime start, end;
};
std::optional<InvasionRound> GetInvasionRound();  // none: no match is near or under way
bool IsSiegeSilent();                             // whether sieges aren't announced in the current invasion round

}  // namespace game
