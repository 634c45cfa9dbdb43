#include <algorithm>

#include "core/Enums.h"
#include "core/text/Format.h"
#include "core/text/Text.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_EXPLOREBATTLE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "model/User.h"
#include "model/missions/Chapter.h"
#include "model/missions/MissionContainer.h"
#include "model/missions/SuppressionContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "model/troops/HelpInFight.h"
#include "model/troops/SquadUnits.h"
#include "terminal/windows/Reading.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/messages/GUI_StandardMsgbox.h"
#include "ui/missions/GUI_ChapterMissionPopup.h"
#include "ui/missions/GUI_MissionWindow.h"
#include "ui/missions/GUI_SecretOperationDetailInfoWindow.h"
#include "ui/missions/GUI_SecretOperationListInfoWindow.h"
#include "ui/missions/GUI_SuppressionPopup2.h"
#include "ui/missions/GUI_SuppressionWindow.h"
#include "ui/missions/StagePopup.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/TileContent.h"
#include "ui/system/GUIScene.h"

namespace game {

static void TellEnd(const GUI_SuppressionWindow& window, SeenPart& part) {
    const auto chapters = window.sheet_chapterlist->GetAllItemDatas<GUI_SuppressionWindow::Chapter>();
    const auto isWon = [](const auto* chapter) {
        return chapter->type == EnumExploreBattleType::Suppression && chapter->stars >= chapter->maxStars;
    };
    if (!chapters.empty() && std::ranges::all_of(chapters, isWon))
        part.texts.push_back(Said("You have won them all: the boats go out again, and the mill grinds flour."));
}
static void TellWhoIsBack(const GUI_SecretOperationListInfoWindow& window, SeenPart& part) {
    if (!window.m_secretMissionInfo->button_receive->object().active()) return;
    const auto heroes = std::ranges::find(part.rows, SaidWords("They are there:"), &SeenRow::text);
    if (heroes != part.rows.end()) heroes->text = Said("They were there:");
}

// What all bring home stands beside what only some do.
static void NameSpoils(const GUI_SecretOperationDetailInfoWindow& window, SeenPart& part) {
    for (Thing& thing : part.things) {
        const auto* const tile = thing.object->get<TileContent>();
        const auto holds = [&](const BoundGroups<ItemSlot>& slots) {
            for (std::size_t i = 0; i < slots.size(); ++i) {
                if (IsWithin(*thing.object, slots.objectAt(i))) return true;
            }
            return false;
        };
        if (tile && holds(window.itemSlot)) thing.name += " " + Said("(they bring it home)");
        if (tile && holds(window.bonusItemSlot))
            thing.name += " " + Said("(more, if one who is recommended goes along)");
    }
}

// Whether they are good enough, only a colour says, and that leaves out what helps their troops.
static bool TellLevels(const GUI_SuppressionPopup2& window, SeenPart& part) {
    double levels = 0;
    std::vector<ObjID> units;
    for (int i = 0; i < ExploreDeck::kPlaces; ++i) {
        const auto& hero = window.Deck().At(i);
        if (!hero) continue;
        const auto led = UnitsOf(*hero).units;
        levels += hero->Level;
        units.insert(units.end(), led.begin(), led.end());
    }
    const auto* const row = CLIENT_EXPLOREBATTLE_INFO::Instance().GetSTAGE(window.CurStageKind());
    if (!row || levels == 0 || !window.obj_Main->active()) return false;
    const int inFight = static_cast<int>(levels * HelpInFight(units)),
              needed = ExploreDeck::kPlaces * row->RecommendedLv;
    const char* const forecast =
        inFight * 100 >= needed * 115 ? "Your heroes fight like {0} levels together, and {1} are enough"
        : inFight >= needed ? "Your heroes fight like {0} levels together, and it takes {1} at least: more make it safe"
                            : "Your heroes fight like {0} levels together, but it takes {1}";
    part.texts.push_back(*Format(Said(forecast), inFight, needed));
    return inFight >= needed;
}

// The client warns by the levels alone, also where there is nothing to fear.
static void TellLevels(const GUI_StandardMsgbox& question, SeenPart& part) {
    const auto* const stage = GUIScene::Instance()->GetDisplay<GUI_SuppressionPopup2>();
    const bool warns = question.Message().message == Util::Text("COMMON_UI_EXPLORE_RECOMMENDED_OFFICER_WARNING");
    if (!stage || !warns || !TellLevels(*stage, part)) return;
    part.title = Said("Ready to fight?");
    std::erase(part.texts, OneLine(question.Message().message));
}

// Of the stage's heroes there are only faces.
static void NameFighters(const StagePopup& window, SeenPart& part) {
    const bool isCleared = User::SuppressionContainer().GetStageClearGrade(window.CurStageKind()) >= StagePopup::kStars;
    const auto* const stage = dynamic_cast<const GUI_SuppressionPopup2*>(&window);
    for (Thing& thing : part.things) {
        if (thing.object == &window.btn_Sweep->object() && !isCleared)
            thing.name += " " + Said("(once you have three stars)");
        if (thing.object == &window.btn_Deplay->object() && !window.btn_Deplay->isEnabled())
            thing.name += " " + Said("(once you have won the stage before it)");
        for (int i = 0; stage && i < ExploreDeck::kPlaces; ++i) {
            const auto& hero = stage->editor->Deck().At(i);
            const auto& place = stage->editor->places[static_cast<std::size_t>(i)];
            if (!hero) continue;
            const std::string name = Util::Text(hero->GetQDTDEFAULT()->Name);
            if (thing.object == &place.btn_officer.button->object()) thing.name = *Format(Said("Leave out {0}"), name);
            if (thing.object == &place.btn_detail->object()) thing.name = *Format(Said("What {0} can do"), name);
        }
    }
}

// The button itself would only say that there are some.
static void NameMissing(const GUI_ChapterMissionPopup& window, SeenPart& part) {
    const auto* const chapter = User::MissionContainer().GetCurChapterMissionGroup();
    const auto button = std::ranges::find(part.things, &window.finalMissionSlot->buttonGoto->object(), &Thing::object);
    if (!chapter || button == part.things.end()) return;
    std::string missing;
    for (const ListedMission& mission : MissionsOf(*chapter)) {
        if (mission.IsTaken() || IsLastOfChapter(*mission.row)) continue;
        Append(missing, Util::Text(mission.row->NameTextKey) + (mission.IsDone() ? Mark("done: take its reward") : ""),
               ", ");
    }
    Append(button->name, missing, ": ");
}

// Only the bar below their rewards shows how many he has.
static void TellPoints(const GUI_MissionWindow& missions, SeenPart& part) {
    const int tab = missions.tabs.Selected();
    if (tab == GUI_MissionWindow::Main) return;
    const auto kind = tab == GUI_MissionWindow::Daily ? EnumResourcePoint::MissionDailyPoint
                                                      : EnumResourcePoint::MissionAchievementPoint;
    part.texts.push_back(Said("Your points:") + " " +
                         Util::WholeAmount(User::ResourcePointContainer().GetAmount(kind)));
}

extern const std::vector<WindowTeller> kMissionsWindows = {
    Reads<GUI_MissionWindow>(&TellPoints),
    Reads<StagePopup>(&NameFighters),
    Reads<GUI_SuppressionPopup2>([](const GUI_SuppressionPopup2& stage, SeenPart& part) { TellLevels(stage, part); }),
    Reads<GUI_SuppressionWindow>(&TellEnd),
    Reads<GUI_SecretOperationListInfoWindow>(&TellWhoIsBack),
    Reads<GUI_SecretOperationDetailInfoWindow>(&NameSpoils),
    Reads<GUI_StandardMsgbox>(&TellLevels),
    Reads<GUI_ChapterMissionPopup>(&NameMissing)};

}  // namespace game
