// A chapter of the story: its missions, and a last mission for completing them all, whose reward the player chooses.
//     for (const ListedMission& mission : MissionsOf(*User::MissionContainer().GetCurChapterMissionGroup())) …
#pragma once
#include "data/tables/COMMON_MISSION_GROUP_INFO.h"
#include "model/missions/ListedMission.h"

namespace game {
using ChapterRow = COMMON_MISSION_GROUP_INFO::tagTABLE;

bool IsLastOfChapter(const MissionRow& mission);
bool HasChoice(const MissionRow& mission);                         // the player can choose one of several rewards
std::vector<ListedMission> MissionsOf(const ChapterRow& chapter);  // in their order

// A reward that the player can choose for the last mission of his chapter. Rewards that he didn't choose in earlier
// chapters are still available; those of later chapters are only shown.
struct ChapterChoice {
    std::int64_t mission = 0;  // the last one of its chapter
    std::int64_t chapter = 0;
    ObjID reward = {};
    bool isOpen = true;     // the player has reached that chapter
    bool isChosen = false;  // the player gets this reward, or already has it
    bool operator==(const ChapterChoice&) const = default;
};
std::vector<ChapterChoice> ChapterChoices();

// The rewards that the player got for the last mission of a chapter. An advert brings all rewards that there were to
// choose from, or a single reward twice.
std::vector<ObjID> RewardsOfLast(const MissionRow& mission, bool hasWatchedAdvert);

}  // namespace game
