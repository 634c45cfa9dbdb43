/*
 * Adds to the drafts of the windows for expeditions, secret missions, chapters and tasks what the
 * screen shows only by colours, faces or places. Each function gets a window or a row's block
 * together with its draft, and most look up the player's data or the game's tables for the missing
 * words. Some reach beyond their own window: the question before a fight takes its forecast from
 * the stage window that is open with it, and the growth guide takes in the hunt report that it
 * covers. The tables at the end tie the functions to their classes.
 */
#include <algorithm>
#include <functional>

#include "core/Enums.h"
#include "core/ObjID.h"
#include "core/text/Format.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_EXPLOREBATTLE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_MISSION_GROUP_INFO.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/missions/Chapter.h"
#include "model/missions/ExploreDeck.h"
#include "model/missions/ListedMission.h"
#include "model/missions/MissionContainer.h"
#include "model/missions/SuppressionContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "model/troops/HelpInFight.h"
#include "model/troops/SquadUnits.h"
#include "terminal/Draft.h"
#include "terminal/Reader.h"
#include "terminal/Screen.h"
#include "terminal/Texts.h"
#include "terminal/windows/Tellers.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/battles/GUI_HuntReportPopup.h"
#include "ui/guides/GUI_GrowthGuidePopup.h"
#include "ui/messages/GUI_StandardMsgbox.h"
#include "ui/missions/ExploreDeckEditor.h"
#include "ui/missions/GUI_ChapterMissionCompletedPopup.h"
#include "ui/missions/GUI_ChapterMissionPopup.h"
#include "ui/missions/GUI_ChronicleWindow.h"
#include "ui/missions/GUI_MissionWindow.h"
#include "ui/missions/GUI_SecretOperationDetailInfoWindow.h"
#include "ui/missions/GUI_SecretOperationListInfoWindow.h"
#include "ui/missions/GUI_SuppressionOfficerPopup.h"
#include "ui/missions/GUI_SuppressionPopup2.h"
#include "ui/missions/GUI_SuppressionWindow.h"
#include "ui/missions/StagePopup.h"
#include "ui/slots/TileContent.h"
#include "ui/system/GUIScene.h"

namespace game {

// Expeditions

static void TellEnd(const GUI_SuppressionWindow& window, PartDraft& part) {
    const auto chapters = window.sheet_chapterlist->GetAllItemDatas<GUI_SuppressionWindow::Chapter>();
    const auto isWon = [](const auto* chapter) {
        // A chapter of another type counts as not won, so a list that holds one never gets the
        // message below.
        return chapter->type == EnumExploreBattleType::Suppression && chapter->stars >= chapter->maxStars;
    };
    // all_of is true for an empty list, so without the first check a list that isn't filled yet
    // would be told as won.
    if (!chapters.empty() && std::ranges::all_of(chapters, isWon)) part.Tell(Said("You have won them all."));
}
// The window shows only by a colour whether the heroes are strong enough, and that leaves out what helps their troops.
static bool TellLevels(const GUI_SuppressionPopup2& window, PartDraft& part) {
    double levels = 0;
    std::vector<ObjID> units;
    for (int i = 0; i < ExploreDeck::kPlaces; ++i) {
        const auto& hero = window.Deck().At(i);
        if (!hero) continue;
        // The units of all heroes go into one list, as the help is worked out for the whole group
        // and not hero by hero.
        const auto led = UnitsOf(*hero).units;
        levels += hero->Level;
        units.insert(units.end(), led.begin(), led.end());
    }
    const auto* const row = CLIENT_EXPLOREBATTLE_INFO::Instance().GetSTAGE(window.CurStageKind());
    // Without a row for the stage, without heroes or while the main part is inactive, nothing is
    // told. The result is then false, so the question box keeps its warning.
    if (!row || levels == 0 || !window.obj_Main->active()) return false;
    // Empty places add no levels, but `needed` still counts every place, so a deck with gaps looks
    // as weak as it is. The cast cuts off fractions: levels of 90 with a help of 1.25 make 112.
    const int inFight = static_cast<int>(levels * HelpInFight(units)),
              needed = ExploreDeck::kPlaces * row->RecommendedLv;
    // With 100 needed, 115 or more are enough, 100 to 114 just reach it, and 99 are too few. Both
    // sides are multiplied, so the limit of 115 percent needs no fractions.
    const char* const forecast =
        inFight * 100 >= needed * 115 ? "Your heroes fight like {0} levels together, and {1} are enough"
        : inFight >= needed ? "Your heroes fight like {0} levels together, and it takes {1} at least: more make it safe"
                            : "Your heroes fight like {0} levels together, but it takes {1}";
    part.Tell(*Format(Said(forecast), inFight, needed));
    // This is true in the middle case as well, so the question box also drops its warning where
    // the forecast advises more levels.
    return inFight >= needed;
}
// The client's warning only compares levels, so it also appears where there is nothing to fear.
static void TellLevels(const GUI_StandardMsgbox& question, PartDraft& part) {
    const auto* const stage = GUIScene::Instance()->GetDisplay<GUI_SuppressionPopup2>();
    const bool warns = question.Message().message == Util::Text("COMMON_UI_EXPLORE_RECOMMENDED_OFFICER_WARNING");
    // The forecast comes last, so it is only told for this one question with the stage window
    // there. If it is too low, it stays in the part beside the warning, and the title is not
    // changed.
    if (!stage || !warns || !TellLevels(*stage, part)) return;
    part.title = Said("Ready to fight?");
    std::erase_if(part.texts, [&](const auto& text) { return text.words == OneLine(question.Message().message); });
}

// The window shows the heroes only by their faces.
static void NameFighters(const GUI_SuppressionPopup2& stage, PartDraft& part) {
    // Only the line that this adds matters here, so the result is ignored.
    TellLevels(stage, part);
    for (int i = 0; i < ExploreDeck::kPlaces; ++i) {
        const auto& hero = stage.editor->Deck().At(i);
        // Place i of the editor shows hero i of its deck. An empty place keeps the names that were
        // read for it.
        const auto& place = stage.editor->places[static_cast<std::size_t>(i)];
        if (!hero) continue;
        const std::string name = Util::Text(hero->GetQDTDEFAULT()->Name);
        if (Thing* const leave = part.Of(*place.btn_officer.button)) leave->name = *Format(Said("Leave out {0}"), name);
        if (Thing* const detail = part.Of(*place.btn_detail)) detail->name = *Format(Said("What {0} can do"), name);
    }
}
static void TellStage(const StagePopup& window, PartDraft& part) {
    const bool isCleared = User::SuppressionContainer().GetStageClearGrade(window.CurStageKind()) >= StagePopup::kStars;
    // The stars are compared here and not the button's state, so the hint appears whenever the
    // full number of stars is missing, even if the button looks usable.
    if (Thing* const sweep = part.Of(*window.btn_Sweep); sweep && !isCleared)
        sweep->name += " " + Said("(once you have three stars)");
    if (Thing* const fight = part.Of(*window.btn_Deplay); fight && !window.btn_Deplay->isEnabled())
        fight->name += " " + Said("(once you have won the stage before it)");
}

// Secret missions

static void TellWhoIsBack(const GUI_SecretOperationListInfoWindow& window, PartDraft& part) {
    // The list shows the heroes before and after the mission. Only while the reward can be
    // collected does the heading speak of the past.
    if (!window.m_secretMissionInfo->button_receive->object().active()) return;
    std::string* const heroes = part.HeadingOf(*window.m_secretMissionInfo->sheetList_heros);
    if (heroes) *heroes = Said("They were there:");
}
// What the heroes always bring home stands beside what only a recommended one adds.
static void NameSpoils(const GUI_SecretOperationDetailInfoWindow& window, PartDraft& part) {
    for (Thing& thing : part.things) {
        const auto* const tile = thing.object->get<TileContent>();
        // A thing may lie deeper inside a slot than the slot's own object, so this asks whether it
        // is within the slot, not whether it is the same object.
        const auto holds = [&](const BoundGroups<ItemSlot>& slots) {
            for (std::size_t i = 0; i < slots.size(); ++i) {
                if (IsWithin(*thing.object, slots.objectAt(i))) return true;
            }
            return false;
        };
        // The check for a tile keeps other things inside a slot, such as plain buttons, from being
        // told as spoils.
        if (tile && holds(window.itemSlot)) thing.name += " " + Said("(they bring it home)");
        if (tile && holds(window.bonusItemSlot))
            thing.name += " " + Said("(more, if one who is recommended goes along)");
    }
}

// Chapters and tasks

// Lists the missions that the chapter still lacks. The button itself would only say that there are some.
static void NameMissing(const GUI_ChapterMissionPopup& window, PartDraft& part) {
    // This is set before the early return, so a window that is closing is marked even if there is
    // no chapter or button any more.
    part.isTyping = window.IsLeaving();
    const auto* const chapter = User::MissionContainer().GetCurChapterMissionGroup();
    Thing* const button = part.Of(*window.finalMissionSlot->buttonGoto);
    if (!chapter || !button) return;
    std::string missing;
    for (const ListedMission& mission : MissionsOf(*chapter)) {
        // A mission drops out once its reward was taken, not once it is done. The chapter's last
        // mission is skipped, because the button that gets this list stands in the final slot
        // itself.
        if (mission.IsTaken() || IsLastOfChapter(*mission.row)) continue;
        // A mission that is done but not taken stays in the list with its mark, since the player
        // still has to act on it.
        Append(missing, Util::Text(mission.row->NameTextKey) + (mission.IsDone() ? Mark("done: take its reward") : ""),
               ", ");
    }
    Append(button->name, missing, ": ");
}
static void TellLast(const GUI_ChapterMissionCompletedPopup& chapter, PartDraft& part) {
    const std::int64_t kLast = COMMON_MISSION_GROUP_INFO::CHAPTER_MISSION_FINAL_KIND;
    // The label has to hold the bare number. Any word beside it would make the comparison fail,
    // and the message would be left out.
    if (chapter.m_lbl_Cahpter->text != std::to_string(kLast)) return;
    part.Tell(Said("That was the last chapter for now. \"All missions\" has more."));
}
// Otherwise only the bar below the rewards shows how many points the player has.
static void TellPoints(const GUI_MissionWindow& missions, PartDraft& part) {
    const int tab = missions.tabs.Selected();
    if (tab == GUI_MissionWindow::Main) return;
    // Every tab besides Main and Daily falls to the achievement points, so a new tab with its own
    // points needs a case here.
    const auto kind = tab == GUI_MissionWindow::Daily ? EnumResourcePoint::MissionDailyPoint
                                                      : EnumResourcePoint::MissionAchievementPoint;
    part.Tell(Said("Your points:") + " " + Util::WholeAmount(User::ResourcePointContainer().GetAmount(kind)));
}

// The hunt report opens the growth guide, which covers only a part of it. The player wanted to see the report, and has
// read it when he leaves through the guide. So both are told together, the report first.
static void TellCoveredHunts(const GUI_GrowthGuidePopup&, PartDraft& guide) {
    const auto* const hunts = GUIScene::Instance()->GetDisplay<GUI_HuntReportPopup>();
    if (!hunts || !hunts->IsOpened()) return;
    // The report is read anew from its window, since the guide's draft holds nothing of it. If it
    // isn't open, the guide is told as it is.
    PartDraft covered = ReadWindow(*hunts);
    for (RowDraft& row : covered.rows) {
        // What lies under the guide can't be touched, so the things of the report become plain
        // text. std::exchange empties the row while their names are added to it.
        for (const Thing& thing : std::exchange(row.things, {})) row.Tell(thing.name);
    }
    // The guide's title becomes a heading below the report. This has to happen before the next
    // line overwrites that title. The guide's own texts and rows are replaced, while its things
    // stay and can still be touched.
    covered.InsertRow(std::ssize(covered.rows), guide.title + ":");
    guide.title = std::move(covered.title);
    guide.texts = std::move(covered.texts);
    guide.rows = std::move(covered.rows);
}

// Rows

// Rewards that were taken, or can't be taken yet, don't react to touches.
static void TellRewards(const GUI_ChronicleWindow::Block& chapter, RowDraft& row) {
    const auto& step = *chapter.GetItemData();
    const auto isStory = [&](const Thing& thing) {
        return thing.object == &chapter.btn_showStory->object() || thing.object == &chapter.btn_closeStory->object();
    };
    // A chapter that is still ahead has no story to show, so its story buttons go before anything
    // else is decided.
    if (step.state == GUI_ChronicleWindow::State::Ahead) std::erase_if(row.things, isStory);
    if (!step.hasSucceeded || step.showsStory) return;
    for (Thing& thing : row.things) {
        if (isStory(thing)) continue;
        // A refusal of 0 means that the rewards can be taken, so they stay touchable and get a
        // mark. Otherwise their names move into the text of the row.
        if (step.refusal == 0)
            thing.name += Mark("to take");
        else
            row.Tell(thing.name);
    }
    if (step.refusal == 0) return;
    // The rewards are removed only after the loop has told their names. The story buttons stay, as
    // they work whatever the state of the rewards is.
    std::erase_if(row.things, std::not_fn(isStory));
    if (step.state == GUI_ChronicleWindow::State::Running) row.Tell(Said("you can take it once the time is over"));
}
static void TellStage(const StagePopup::StageBlock& block, RowDraft& row) {
    const auto& stage = *block.GetItemData();
    // A grade of 0 means that the stage isn't won yet, and then no stars are told.
    if (stage.grade > 0) row.Tell(*Format(Said("won, stars: {0}"), stage.grade));
    if (!stage.isOpen) row.Tell(Said("closed"));
    row.isChosen |= stage.isSelected;
}
static void NameFighter(const StagePopup::SquadPlaceBlock& fighter, RowDraft& row) {
    for (Thing& thing : row.things) {
        // Index() counts from 0, so the first free place becomes "Choose hero 1". A place that is
        // taken offers a change instead.
        thing.name =
            fighter.GetItemData()->hero ? Said("Choose others") : *Format(Said("Choose hero {0}"), fighter.Index() + 1);
    }
}
static void TellOfficer(const ExploreDeckEditor::OfficerBlock& officer, RowDraft& row) {
    row.isChosen |= officer.GetItemData()->isChosen;
}
static void TellChapter(const GUI_SuppressionWindow::ChapterBlock& chapter, RowDraft& row) {
    Thing* const stages = row.Of(*chapter.btn_Chapter);
    // Only the state Locked gets the hint. The button stays in the row, so a touch still gets the
    // game's own answer.
    if (stages && chapter.GetItemData()->state == GUI_SuppressionWindow::State::Locked)
        stages->name += " " + Said("(once you have won all stages before it)");
}
static void NameLeader(const GUI_SuppressionOfficerPopup::Block& leader, RowDraft& row) {
    // A place without a hero has no name to tell and stays as it was read.
    if (!leader.GetItemData()->hero) return;
    row.TellFirst(Util::Text(leader.GetItemData()->hero->GetQDTDEFAULT()->Name));
    if (leader.GetItemData()->isLeader) row.Tell(Said("leads"));
}
static void TellOperation(const GUI_SecretOperationListInfoWindow::Block& operation, RowDraft& row) {
    if (operation.m_goComplete->active()) row.Tell(Said("done: collect what they bring"));
}
static void NameHero(const GUI_SecretOperationDetailInfoWindow::Block& hero, RowDraft& row) {
    // The name goes to the front, so that the row begins with who it is and not with a level or
    // another detail.
    row.PutFirst(*hero.lblName);
    if (hero.GetItemData()->isRecommended) row.Tell(Said("recommended"));
}
static void NamePlace(const GUI_SecretOperationDetailInfoWindow::PlaceBlock& place, RowDraft& row) {
    // The place holds only the kind of its hero, so the hero himself is looked up among those of
    // the player. If none is found, the place is told like an empty one.
    const auto hero = User::HeroContainer().FindHeroByKind(place.GetItemData()->hero);
    if (hero)
        row.TellFirst(Util::Text(hero->GetQDTDEFAULT()->Name));
    else
        row.TellOnly(Said("nobody yet"));
    // Joined() is worked out before TellOnly replaces the row, so the words set just above end up
    // inside: for the place with number 1 and no hero, "Hero 2: nobody yet".
    row.TellOnly(*Format(Said("Hero {0}: {1}"), place.GetItemData()->number + 1, row.Joined()));
    row.onlyTells = place.GetItemData()->hero == 0;  // a touch of a hero's row fills the place
}

// TellStage and TellLevels are overloaded, and the class given to Reads picks the one that fits.
// The TellLevels that returns a bool isn't listed, as NameFighters and the question box call it
// themselves.
extern const std::vector<WindowTeller> kMissionsWindows = {Reads<GUI_MissionWindow>(&TellPoints),
                                                           Reads<StagePopup>(&TellStage),
                                                           Reads<GUI_SuppressionPopup2>(&NameFighters),
                                                           Reads<GUI_SuppressionWindow>(&TellEnd),
                                                           Reads<GUI_SecretOperationListInfoWindow>(&TellWhoIsBack),
                                                           Reads<GUI_SecretOperationDetailInfoWindow>(&NameSpoils),
                                                           Reads<GUI_StandardMsgbox>(&TellLevels),
                                                           Reads<GUI_ChapterMissionPopup>(&NameMissing),
                                                           Reads<GUI_ChapterMissionCompletedPopup>(&TellLast),
                                                           Reads<GUI_GrowthGuidePopup>(&TellCoveredHunts)};
// Blocks are nested in their windows, and several windows call theirs Block. The full name decides
// which rows a function gets.
extern const std::vector<RowTeller> kMissionsRows = {
    Reads<GUI_ChronicleWindow::Block>(&TellRewards),
    Reads<StagePopup::StageBlock>(&TellStage),
    Reads<StagePopup::SquadPlaceBlock>(&NameFighter),
    Reads<ExploreDeckEditor::OfficerBlock>(&TellOfficer),
    Reads<GUI_SuppressionWindow::ChapterBlock>(&TellChapter),
    Reads<GUI_SuppressionOfficerPopup::Block>(&NameLeader),
    Reads<GUI_SecretOperationListInfoWindow::Block>(&TellOperation),
    Reads<GUI_SecretOperationDetailInfoWindow::Block>(&NameHero),
    Reads<GUI_SecretOperationDetailInfoWindow::PlaceBlock>(&NamePlace)};

}  // namespace game
