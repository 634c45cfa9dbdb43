// A chapter of the story: its missions, and a last one for all of them, whose reward the player chooses.
//     for (const ListedMission& mission : MissionsOf(*User::MissionContainer().GetCurChapterMissionGroup())) …
#pragma once
#include "data/tables/COMMON_MISSION_GROUP_INFO.h"
#include "model/missions/ListedMission.h"

namespace game {
using ChapterRow = COMMON_MISSION_GROUP_INFO::tagTABLE;

bool IsLastOfChapter(const MissionRow& mission);
bool HasChoice(const MissionRow& mission);                         // it brings one of several things
std::vector<ListedMission> MissionsOf(const ChapterRow& chapter);  // in their order

// Something that he can choose for the last mission of his chapter. What he left in earlier chapters is still to be
// had, later ones are only shown.
struct ChapterChoice {
    std::int64_t mission = 0;  // the last one of its chapter
    std::int64_t chapter = 0;
    ObjID reward = {};
    bool isOpen = true;     // he has reached that chapter
    bool isChosen = false;  // he gets it, or has got it
    bool operator==(const ChapterChoice&) const = default;
};
std::vector<ChapterChoice> ChapterChoices();

// What a last mission has brought him. An advert brings all that there was to choose from, or twice the one.
std::vector<ObjID> RewardsOfLast(const MissionRow& mission, bool hasWatchedAdvert);

}  // namespace game
