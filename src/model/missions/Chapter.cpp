/*
 * Answers which missions of a chapter are open and which rewards of last missions can be chosen or
 * are handed out. Rows come from the shared tables, the player's progress from
 * User::MissionContainer(), and results are built anew at each call. ChapterChoices first collects
 * the last missions that offer a choice, then what the player has chosen in them, and lists the
 * entries against that. Chosen rewards are compared by content id together with the kind of their
 * mission.
 */
#include "model/missions/Chapter.h"

#include <algorithm>

#include "data/tables/COMMON_MISSION_INFO.h"
#include "data/tables/COMMON_SELECTREWARD_INFO.h"
#include "model/User.h"
#include "model/player/Requirements.h"

namespace game {

static const MissionRow* RowOf(const ObjID& mission) {
    return COMMON_MISSION_INFO::Instance().GetTABLE(static_cast<std::int64_t>(mission.KIND()));
}

// A last mission is recognised by its requirements: either list is enough. A row with both lists
// empty is an ordinary mission.
bool IsLastOfChapter(const MissionRow& mission) {
    return !mission.Requirements.empty() || !mission.RewardRequirements.empty();
}

// The last mission's reward can be taken once the player has taken those of the others.
static bool AreOthersTaken(const MissionRow& mission) {
    const auto isTaken = [](const ObjID& required) {
        // Requirements that aren't missions pass, since they say nothing about the rewards of the
        // others. An empty list passes as well.
        return required.Category() != EnumCategory::Mission || User::MissionContainer().IsFinished(required.KIND());
    };
    return std::ranges::all_of(mission.Requirements, isTaken) &&
           std::ranges::all_of(mission.RewardRequirements, isTaken);
}
std::vector<ListedMission> MissionsOf(const ChapterRow& chapter) {
    std::vector<ListedMission> missions;
    for (const ObjID& id : chapter.Missions) {
        const MissionRow* const row = RowOf(id);
        // Missions without a row in the table are skipped, so the result can be shorter than the
        // chapter's list.
        if (!row) continue;
        ListedMission mission = Listed(*row);
        // Three cases: without an id for the player's mission, it is open if nothing is required
        // for the reward; a done one waits for the others' rewards to be taken; one still under
        // way has its reward requirements verified.
        mission.isOpen = mission.id.IsEmpty() ? row->RewardRequirements.empty()
                         : mission.IsDone()   ? AreOthersTaken(*row)
                                              : Util::VerifyRequirements(row->RewardRequirements);
        missions.push_back(std::move(mission));
    }
    return missions;
}

// Choices

static ObjID ChoiceOf(const MissionRow& mission) {  // empty when there is none
    // Takes the first reward of this category; a further one in the same mission would be ignored.
    const auto choice = std::ranges::find(mission.Rewards, EnumCategory::SelectReward,
                                          [](const ObjID& reward) { return reward.Category(); });
    return choice == mission.Rewards.end() ? ObjID() : *choice;
}
static Rows<COMMON_SELECTREWARD_INFO::tagTABLE> EntriesOf(const MissionRow& mission) {
    return COMMON_SELECTREWARD_INFO::Instance().GetTABLE(static_cast<std::int64_t>(ChoiceOf(mission).KIND()));
}
bool HasChoice(const MissionRow& mission) {
    // A single entry leaves nothing to choose, so it takes two or more.
    return EntriesOf(mission).size() > 1;
}
// A chosen reward has the kind of its mission in Value2.
static ObjID ChosenFrom(const MissionRow& mission, const ObjID& reward) {
    // Marking the reward with its mission keeps equal rewards apart: one item offered by missions
    // 105 and 205 gives two different ids.
    return reward.ModValue2(mission.KIND);
}
static bool Contains(const std::vector<ObjID>& chosen, const ObjID& reward) {
    return std::ranges::any_of(chosen, [&](const ObjID& each) {
        // Compares these two parts and not the whole id, so a difference elsewhere in it doesn't
        // matter. Both sides need the mission's kind in Value2, so pass a reward through
        // ChosenFrom first.
        return each.ContentID() == reward.ContentID() && each.Value2() == reward.Value2();
    });
}

// Points to rows in the tables and owns nothing.
struct Last {
    const ChapterRow* chapter;
    const MissionRow* row;
};
static std::vector<Last> LastsWithChoice() {
    constexpr int kLast = 5;  // priority of the missions whose reward is chosen in advance
    std::vector<Last> lasts;
    for (const ChapterRow& chapter : COMMON_MISSION_GROUP_INFO::Instance().GetTABLE()) {
        for (const ObjID& id : chapter.Missions) {
            const MissionRow* const row = RowOf(id);
            // The priority alone isn't enough: a mission without a selectable reward has nothing
            // to list.
            if (row && row->Priority == kLast && !ChoiceOf(*row).IsEmpty()) lasts.push_back({&chapter, row});
        }
    }
    return lasts;
}
// A player who took a reward without choosing got the first one.
static std::vector<ObjID> AllChosen(const std::vector<Last>& lasts) {
    std::vector<ObjID> chosen;
    for (const auto& [chapter, row] : lasts) {
        const auto mission = User::MissionContainer().GetMission(static_cast<std::uint64_t>(row->KIND));
        if (!mission) continue;
        chosen.insert(chosen.end(), mission->SelectRewardList.begin(), mission->SelectRewardList.end());
        // The fallback below is for a finished mission with an empty list. With a recorded choice
        // it would add a reward the player didn't pick, and before the end nothing has been taken
        // yet.
        if (!mission->SelectRewardList.empty() || mission->State != EnumMissionState::MissionFinished) continue;
        const auto* const first =
            COMMON_SELECTREWARD_INFO::Instance().GetTABLE(static_cast<std::int64_t>(ChoiceOf(*row).KIND()), 1);
        // If the first entry isn't found, an empty list stands in and nothing is added.
        for (const ObjID& reward : first ? first->Properties : List<ObjID>()) {
            chosen.push_back(ChosenFrom(*row, reward));
        }
    }
    return chosen;
}

std::vector<ChapterChoice> ChapterChoices() {
    const auto& missions = User::MissionContainer();
    const ChapterRow* const current = missions.GetCurChapterMissionGroup();
    const auto own = missions.GetCurrentFinalChapterMissionObj();
    // Without a current chapter or its final mission there is nothing to compare with, so no
    // choices are offered.
    if (!current || !own) return {};
    const std::vector<Last> lasts = LastsWithChoice();
    const std::vector<ObjID> chosen = AllChosen(lasts);
    const std::vector<ObjID> gone = COMMON_MISSION_INFO::Instance().GetRewardsDeleteList(own->KIND());
    std::vector<ChapterChoice> choices;
    for (const auto& [chapter, row] : lasts) {
        // Leaves out a mission's whole choice if its reward is on the delete list for the current
        // final mission.
        if (std::ranges::count(gone, ChoiceOf(*row)) > 0) continue;
        const bool isTaken = missions.IsFinished(static_cast<std::uint64_t>(row->KIND));
        for (const auto& entry : EntriesOf(*row)) {
            if (entry.Properties.empty()) continue;
            const ObjID reward = ChosenFrom(*row, entry.Properties[0]);
            const bool isChosen = Contains(chosen, reward);
            // A reward already taken by choice drops out of the list, unless the current final
            // mission has it among its own choices. Entries of a finished mission that weren't
            // chosen stay listed.
            if (isTaken && isChosen && !Contains(own->SelectRewardList, reward)) continue;
            // Chapters are compared by kind: if the current one is 3, the choices of chapters 2
            // and 3 are open and those of 4 are not.
            choices.push_back({.mission = row->KIND,
                               .chapter = chapter->KIND,
                               .reward = entry.Properties[0],
                               .isOpen = chapter->KIND <= current->KIND,
                               .isChosen = isChosen});
        }
    }
    return choices;
}

std::vector<ObjID> RewardsOfLast(const MissionRow& mission, bool hasWatchedAdvert) {
    const auto own = User::MissionContainer().GetMission(static_cast<std::uint64_t>(mission.KIND));
    const bool hadChoice = HasChoice(mission);
    std::vector<ObjID> rewards;
    for (const auto& entry : EntriesOf(mission)) {
        for (const ObjID& reward : entry.Properties) {
            // If the player doesn't have the mission, nothing counts as chosen.
            const bool isChosen = own && Contains(own->SelectRewardList, ChosenFrom(mission, reward));
            // With a choice of three entries, the player gets the chosen one, or all three after
            // an advert. With a single entry he gets it once, or twice after an advert, through
            // the second push_back below.
            if (hadChoice && !hasWatchedAdvert && !isChosen) continue;
            rewards.push_back(reward);
            if (hasWatchedAdvert && !hadChoice) rewards.push_back(reward);
        }
    }
    return rewards;
}

}  // namespace game
