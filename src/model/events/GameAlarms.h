// When the next alarm of each kind is due, and what it tells.
#pragma once
#include "core/EnumsFwd.h"
#include "core/ObjID.h"
#include "model/events/AlarmManager.h"

namespace game {

std::optional<Alarm> NextSiegeAlarm();        // five minutes before a siege, at its beginning and its end
std::optional<Alarm> NextInvasionAlarm();     // a round between servers begins
std::optional<Alarm> NextAchieveHeroAlarm();  // the hero that waits for the player is near
std::optional<Alarm> NextItemBuffAlarm();     // a buff or the shield is about to run out
std::optional<Alarm> NextTreasureBuffAlarm();
void AskForBuffAlarms();  // the player's buffs are others now

struct SiegeEvent {
    ObjID city;
    EnumSiegeWarStatus status{};
    TimeSpan remaining{};  // until its siege begins, or ends while it runs
};
std::optional<SiegeEvent> FindNearSiegeWarEvent();

struct InvasionRound {
    int round = 0;
    DateTime start, end;
};
std::optional<InvasionRound> GetInvasionRound();  // none while no match is near
bool IsSiegeSilent();                             // in this round of an invasion

}  // namespace game
