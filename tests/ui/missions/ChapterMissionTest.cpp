/*
 * Plays through chapters of missions with the server's part taken by the test: Take sends mission
 * updates, the clicks lead to requests that Asked fetches, and Answer or Refuse replies to them.
 * The final mission of a chapter can only be claimed after the others and first needs a chosen
 * item. That takes two rounds, one request for the choice and one for the reward, before the
 * popups that celebrate it appear. The other tests cover the list of choices, the reward for an
 * advert, the way to a mission's goal and the timing of the rows.
 */
#include "data/tables/COMMON_MISSION_GROUP_INFO.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "data/tables/COMMON_SELECTREWARD_INFO.h"
#include "handlers/Receive.h"
#include "model/missions/Chapter.h"
#include "net/answer/GS_ADVERTISE.h"
#include "net/answer/GS_MISSION.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/proto/GS_ADVERTISE.h"
#include "net/proto/GS_MISSION.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/field/GUI_SearchPopup.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/missions/GUI_ChapterMissionCompletedPopup.h"
#include "ui/missions/GUI_ChapterMissionPopup.h"
#include "ui/missions/GUI_ChapterMissionRewardPopup.h"

namespace game {
namespace {

using Popup = GUI_ChapterMissionPopup;
using enum EnumMissionState;

// Each chapter has two missions and a final one, which lets the player choose one of two items.
struct Chapters : GameFixture {
    Chapters() {
        // RewardType 1 marks the final mission, whose RewardRequirements name the missions that
        // come before it. Its reward points to a row set in COMMON_SELECTREWARD_INFO, so mission
        // 15 offers items 101 and 102.
        LoadSample<COMMON_MISSION_INFO>(R"(
            [TABLE]
            KIND  MissionType  ShowType  Priority  RewardType  CompleteCondition    Rewards          RewardRequirements
            11    8            2         1         0           (KillMonster.1:0:9)  (Resource.1:50)  -
            12    8            2         2         0           (KillMonster.1:0:9)  (Item.5:1)       -
            15    8            2         5         1           (KillMonster.1:0:1)  (SelectReward.1) (Mission.11)(Mission.12)
            21    8            2         1         0           (KillMonster.1:0:9)  (Item.5:1)       -
            22    8            2         2         0           (KillMonster.1:0:9)  (Item.5:1)       -
            25    8            2         5         1           (KillMonster.1:0:1)  (SelectReward.2) (Mission.21)(Mission.22)
            35    8            2         5         1           (KillMonster.1:0:1)  (SelectReward.3) (Mission.31))");
        LoadSample<COMMON_MISSION_GROUP_INFO>(R"(
            [TABLE]
            KIND  Missions
            1     (Mission.11)(Mission.12)(Mission.15)
            2     (Mission.21)(Mission.22)(Mission.25)
            3     (Mission.35))");
        // Group 3 has a single item, for the case in which there is nothing to choose.
        LoadSample<COMMON_SELECTREWARD_INFO>(R"(
            [TABLE]
            KIND  Index  Properties
            1     1      (Item.101:1)
            1     2      (Item.102:1)
            2     1      (Item.201:1)
            2     2      (Item.202:1)
            3     1      (Item.301:1))");
    }
    // The database id is derived from the kind, so mission 11 has 1011. Requests can then be told
    // apart by it.
    static answer::INFO_MISSION Mission(int kind, EnumMissionState state, std::vector<ObjID> chosen = {}) {
        answer::INFO_MISSION mission{.MissionObjID = ObjID(EnumCategory::Mission, kind, 1000 + kind),
                                     .State = static_cast<std::int8_t>(state)};
        mission.SelectRewards.assign(chosen.begin(), chosen.end());
        return mission;
    }
    static void Take(std::vector<answer::INFO_MISSION> missions) {
        Receive(answer::GS_SCHEDULE_UPDATE_NFY{.Missions = std::move(missions)});
    }
    static Popup::Block& Row(const Popup& popup, int index) {
        return *popup._missionSheet->GetSheetBlockHandler<Popup::Block>(index);
    }
    // Writes the choices as one text: "!" follows a chosen item and "-" one that isn't open yet.
    // "101 102! 201- " means that 102 is chosen and 201 still closed.
    static std::string Choices() {
        std::string all;
        for (const ChapterChoice& choice : ChapterChoices()) {
            all += std::to_string(choice.reward.KIND()) + (choice.isChosen ? "!" : "") + (choice.isOpen ? " " : "- ");
        }
        return all;
    }
};

TEST_F(Chapters, EndWithARewardThatThePlayerChooses) {
    Take({Mission(11, MissionCompleted), Mission(12, MissionCompleted), Mission(15, MissionCompleted)});
    const Ref popup = Open<Popup>({.openType = Popup::OpenType::Tutorial});
    pass(2);
    // Both rows are clicked twice, yet the server may be asked only once for each.
    for (const int row : {0, 1, 0, 1}) Row(*popup, row).card->buttonReceive->click();
    for (const int kind : {11, 12}) {
        EXPECT_EQ(ObjID(Asked<proto::GS_MISSION_REWARD_REQ>()->Mission()[0]).DatabaseID(), 1000u + kind);
    }
    EXPECT_TRUE(HasAskedNothing()) << "each once";
    popup->finalMissionSlot->buttonReceive->click();
    EXPECT_EQ(Toast(), "COMMON_CAPTER_FINAL_CONDITION_NOTICE") << "the others come first";
    // The final reward stays locked until both missions come back as finished.
    for (const int kind : {11, 12}) Answer(answer::GS_MISSION_REWARD_ACK{.Missions = {Mission(kind, MissionFinished)}});
    step();

    popup->finalMissionSlot->buttonReceive->click();
    step();
    const Ref choice = Opened<GUI_ChapterMissionRewardPopup>();
    // Index 1 is the second item, 102. The refresh that follows must keep this selection, or the
    // request below would carry another item or none.
    choice->m_Sheet_Rewards->SelectItemAt(1);
    scene->RefreshAll();  // as after a lost connection
    choice->m_btn_Select->click();
    choice->m_btn_Select->click();
    const auto* const asked = Asked<proto::GS_MISSION_CHAPTER_REWARD_SELECT_REQ>();
    EXPECT_EQ(ObjID(asked->Reward()).KIND(), 102u);
    EXPECT_EQ(asked->RewardChapterKind(), 15);
    // An update about a mission of another chapter must neither close the window nor set off the
    // reward request early.
    Take({Mission(21, MissionProcessing)});
    step();
    EXPECT_TRUE(choice->IsOpened()) << "another mission has moved on";
    EXPECT_TRUE(HasAskedNothing()) << "the server doesn't know yet what he wants";
    const std::vector<ObjID> chosen{ObjID(EnumCategory::Item, 102, 1, 15)};
    // The mission is still only completed, but now carries the choice. That is the sign to ask for
    // the reward, without another click.
    Answer(answer::GS_MISSION_CHAPTER_REWARD_SELECT_ACK{.Missions = {Mission(15, MissionCompleted, chosen)}});
    pass(0.1);
    EXPECT_EQ(ObjID(Asked<proto::GS_MISSION_REWARD_REQ>()->Mission()[0]).KIND(), 15u);

    Answer(answer::GS_MISSION_REWARD_ACK{.Missions = {Mission(15, MissionFinished, chosen)}});
    // The popup shows the number of the chapter, not the kind 15 of its last mission.
    pass(0.5);
    EXPECT_EQ(Opened<GUI_ChapterMissionCompletedPopup>()->m_lbl_Cahpter->text, "1");
    Escape();
    EXPECT_TRUE(Opened<GUI_ChapterMissionCompletedPopup>()) << "he should see it";
    pass(1.2);
    EXPECT_TRUE(Opened<GUI_RewardItemDirector>()) << "what he chose flies to him";
    pass(1);
    EXPECT_FALSE(Opened<Popup>());
}

TEST_F(Chapters, OfferWhatWasLeftInEarlierOnes) {
    const std::vector<ObjID> second{ObjID(EnumCategory::Item, 102, 1, 15)};
    struct Case {
        const char* name;
        std::vector<answer::INFO_MISSION> missions;
        const char* choices;
    };
    // An item that was taken leaves the list, and what remains of that chapter stays open beside
    // the next one: after 102 is taken, 101 is offered with 201 and 202. A finished mission
    // without a choice counts as if its first item was taken, so 102 remains. When both 15 and 25
    // are finished and no final mission is under way, the list is empty.
    const Case cases[] = {
        {"in the first", {Mission(15, MissionProcessing)}, "101 102 201- 202- 301- "},
        {"the second one chosen", {Mission(15, MissionProcessing, second)}, "101 102! 201- 202- 301- "},
        {"and taken", {Mission(15, MissionFinished, second), Mission(25, MissionProcessing)}, "101 201 202 301- "},
        {"taken without a choice", {Mission(15, MissionFinished), Mission(25, MissionProcessing)}, "102 201 202 301- "},
        {"over", {Mission(15, MissionFinished), Mission(25, MissionFinished)}, ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // The cases build on one another in the same model, so each sends mission 15 again with
        // its new state.
        Take(c.missions);
        EXPECT_EQ(Choices(), c.choices);
    }
}

TEST_F(Chapters, GiveTheWholeChoiceForAnAdvert) {
    const std::vector<ObjID> chosen{ObjID(EnumCategory::Item, 102, 1, 15)};
    Take({Mission(15, MissionCompleted, chosen), Mission(35, MissionCompleted)});
    const auto rewards = [](int mission, bool hasWatched) {
        std::string kinds;
        // Without the advert the player gets what he chose, with it all that was on offer. A
        // single item is given twice instead, so watching still pays.
        for (const ObjID& reward : RewardsOfLast(*COMMON_MISSION_INFO::Instance().GetTABLE(mission), hasWatched)) {
            kinds += std::to_string(reward.KIND()) + " ";
        }
        return kinds;
    };
    EXPECT_EQ(rewards(15, false), "102 ");
    EXPECT_EQ(rewards(15, true), "101 102 ");
    EXPECT_EQ(rewards(35, false), "301 ");
    EXPECT_EQ(rewards(35, true), "301 301 ") << "there was nothing to choose";

    const Ref popup = Open<Popup>({.openType = Popup::OpenType::Tutorial});
    // The advert's answer comes before the mission is reported as finished. The popup has to
    // remember it until then to show both rewards.
    Answer(answer::GS_ADVERTISE_MISSION_REWARD_ACK{
        .Command = static_cast<std::int32_t>(EnumAdCommand::Complete),
        .MissionID = static_cast<std::int64_t>(ObjID(EnumCategory::Mission, 15).ContentID())});
    Take({Mission(15, MissionFinished, chosen)});
    pass(2);
    ASSERT_TRUE(Opened<GUI_RewardItemDirector>());
    // One slot each for 101 and 102, though only 102 was chosen.
    EXPECT_EQ(Opened<GUI_RewardItemDirector>()->object().getAll<GUI_ItemSlotWrapper>().size(), 2u);
}

TEST_F(Chapters, LeadToWhatIsLeftToDo) {
    Take({Mission(11, MissionProcessing), Mission(12, MissionProcessing), Mission(15, MissionProcessing)});
    const Ref popup = Open<Popup>({});
    step();
    // Row 1 is mission 12, which asks for monsters to be killed.
    Row(*popup, 1).card->buttonGoto->click();
    step();
    EXPECT_FALSE(Opened<Popup>());
    EXPECT_TRUE(Opened<GUI_SearchPopup>()) << "for monsters";
}

TEST_F(Chapters, ShowOneAdvertAtATime) {
    Take({Mission(11, MissionFinished), Mission(12, MissionFinished), Mission(15, MissionCompleted)});
    const Ref popup = Open<Popup>({});
    popup->buttonAdReceive->click();
    popup->buttonAdReceive->click();
    EXPECT_EQ(Asked<proto::GS_ADVERTISE_MISSION_REWARD_REQ>()->Command(), 1);
    // The button is locked while the request is under way, which is why the second click sent
    // nothing.
    EXPECT_FALSE(popup->buttonAdReceive->isEnabled());
    // A refusal has to unlock the button again without asking by itself; the next click then sends
    // a new request.
    Refuse(ePACKET_ID::GS_ADVERTISE_MISSION_REWARD_ACK, 31006);
    EXPECT_TRUE(HasAskedNothing());
    popup->buttonAdReceive->click();
    EXPECT_TRUE(Asked<proto::GS_ADVERTISE_MISSION_REWARD_REQ>());
}

TEST_F(Chapters, RevealTheirMissionsOneAfterTheOther) {
    Take({Mission(11, MissionProcessing), Mission(12, MissionProcessing), Mission(15, MissionProcessing)});
    const Ref popup = Open<Popup>({.openType = Popup::OpenType::ChapterStart});
    // Counts the visible cards of the first two rows.
    const auto shown = [&] {
        return int{Row(*popup, 0).card.object().active()} + int{Row(*popup, 1).card.object().active()};
    };
    // The times add up: nothing after 0.3 seconds, one card after 0.42 and both after 0.52.
    pass(0.3);
    EXPECT_EQ(shown(), 0);
    pass(0.12);
    EXPECT_EQ(shown(), 1);
    pass(0.1);
    EXPECT_EQ(shown(), 2);
}

}  // namespace
}  // namespace game
