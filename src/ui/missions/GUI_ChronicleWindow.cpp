/*
 * Draws one card for each chronicle step that the table marks for showing, and turns clicks on a
 * card into a flip, a tooltip or a request for the reward. ShowAll rebuilds the whole list of
 * ItemData from the containers in User and the tables; the sheet then hands each entry to a Block,
 * which draws it. Clicks go the other way: a Block notifies the sheet, and OnNotice decides what
 * may happen. Which cards are turned is kept in the window's m_turned and copied into the entries,
 * so a redraw doesn't turn them back. PassTime keeps the clocks going and redraws everything when
 * the chronicle's time count changes.
 */
#include "ui/missions/GUI_ChronicleWindow.h"

#include <algorithm>

#include "core/InputBlock.h"
#include "core/content/Defines.h"
#include "core/text/Format.h"
#include "data/shown/Amount.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_CHRONICLE_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "data/tables/COMMON_WORLD_MISSION_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/ChronicleHelper.h"
#include "model/base/ChronicleStepContainer.h"
#include "model/missions/WorldMissionContainer.h"
#include "net/RuntimeData.h"
#include "net/proto/GS_CHRONICLE.h"
#include "platform/web/HttpImageDownloadManager.h"
#include "requests/Missions.h"
#include "ui/controls/Controls.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/main/GUI_ResourceDirector.h"
#include "ui/messages/ToastMessage.h"
#include "ui/tooltips/ToolTip.h"
#include "world/sound/SoundManager.h"

namespace game {
using Mission = COMMON_WORLD_MISSION_INFO::tagTABLE;

// Counting starts at 1, so a slot of Type 0 matches no branch: ShowSlot hides its widgets and
// OnClickSlot does nothing.
enum SlotType { kReward = 1, kPicture, kContent };  // values of Type in a step's ListSlots

// Null when the table has no such mission; the callers treat that as a step without a mission.
static const Mission* MissionOf(const ChronicleRow& step) {
    return COMMON_WORLD_MISSION_INFO::Instance().GetTABLE(static_cast<std::int64_t>(step.ChronicleMission));
}
// The reward that a slot stands for, or an empty ObjID if the slot is of another type or points
// past the list. With two rewards, Index 1 gives the second and Index 2 gives the empty one.
// Drawing, tooltip and the reward animation all ask here, so they agree on what a slot holds.
static ObjID RewardOf(const ChronicleRow& step, std::size_t slot) {
    const Mission* const mission = MissionOf(step);
    const auto shown = step.ListSlots()[slot];
    const bool hasOne = shown.Type == kReward && mission && shown.Index < mission->Rewards.size();
    return hasOne ? mission->Rewards[shown.Index] : ObjID();
}

// Returns whether the window came up. The refusal is explained here by a toast, so a caller needs
// no message of its own.
bool GUI_ChronicleWindow::TryOpen() {
    if (!RuntimeData::IsInAwayServer()) return Open<GUI_ChronicleWindow>() != nullptr;
    ToastMessage::Show(Util::Text("E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS"));
    return false;
}
std::string GUI_ChronicleWindow::MainTitle() const {
    return Util::Text("COMMON_CHRONOLOGY_TITLE");
}
void GUI_ChronicleWindow::OnBuilt() {
    using Me = GUI_ChronicleWindow;
    Asks(&Me::AskForMissions);
    // Progress and completion in the entries come from the world mission data, so a change there
    // has to rebuild the list.
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_WORLD_MISSION, ID::DATA_BASE_INFO_WORLD_MISSION_HISTORY});
    BindSheetEvent(sheet, eSheetEvent::ItemNotify, &Me::OnNotice);
    ReceivePacket(&Me::OnTold);
    ReceivePacket(&Me::OnRewarded);
    // The countdown shows whole minutes, so this rate keeps it at most about a third of a second
    // behind.
    Every(300ms, &Me::PassTime);
}
// Each opening starts with all cards on their front side, and lets the first answer of the server
// scroll the list once.
void GUI_ChronicleWindow::OnOpened(const Param&) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this});
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_EVENT);
    m_turned.clear();
    m_hasScrolled = false;
}
// The answer arrives in OnTold, which redraws and scrolls.
void GUI_ChronicleWindow::AskForMissions() {
    AskOnce<proto::GS_CHRONICLE_WORLDMISSION_ACK>(SendHandle::SendGS_CHRONICLE_WORLDMISSION_REQ);
}

// The steps

static GUI_ChronicleWindow::State StateOf(std::uint64_t step) {
    // Passing the step as both ends asks about a period of just this step. Running is tested
    // first, then over; whatever is neither counts as ahead.
    if (ChronicleHelper::IsChroniclePeriod(step, step)) return GUI_ChronicleWindow::State::Running;
    return ChronicleHelper::IsFinshedChronicleStep(step) ? GUI_ChronicleWindow::State::Over
                                                         : GUI_ChronicleWindow::State::Ahead;
}
void GUI_ChronicleWindow::ShowAll() {
    // Noted before the steps are read: if the count moves on meanwhile, PassTime sees a difference
    // and draws again.
    m_shownTime = ChronicleHelper::GetChronicleTimeCount();
    std::vector<ItemData> steps;
    for (const auto& [kind, step] : User::ChronicleStepContainer().Repository()) {
        const ChronicleRow* const row = step->qdt();
        // Past this check row is not null, and the sort below and the whole Block rely on that
        // without testing it again.
        if (!row || row->ShowUI != 1) continue;
        ItemData& shown = steps.emplace_back();
        shown.row = row;
        shown.state = StateOf(kind);
        shown.beginTime = step->BeginTimeSec;
        shown.endTime = step->EndTimeSec;
        shown.refusal = ChronicleHelper::GetFailedRewardReason(kind);
        // Has to use the same key as Turn, which stores the KIND of the row.
        shown.showsStory = m_turned.contains(row->KIND);
        const Mission* const mission = MissionOf(*row);
        const auto own =
            mission ? User::WorldMissionContainer().SeekAll(static_cast<std::uint64_t>(mission->KIND)) : nullptr;
        // The player data's own maximum wins, then the table's Count, then 0. A mission with Count
        // 500 and no entry in the container thus shows as 0 of 500, and a step without a mission
        // as 0 of 0.
        shown.most = own ? own->MaxValue : mission ? static_cast<std::int64_t>(mission->Count) : 0;
        shown.count = own ? own->CurrValue : 0;
        shown.hasSucceeded = own && own->IsCompleted();
    }
    // One key serves both the order and the sheet's way of identifying an entry, so the order of
    // the container doesn't matter.
    const auto kindOf = [](const ItemData& step) { return step.row->KIND; };
    std::ranges::sort(steps, {}, kindOf);
    sheet->ShowItems<Block>(std::move(steps), kindOf);
}
// Rebuilding the list is kept for a change of the chronicle's time count, which can alter states
// and refusals. On the other ticks only the clocks of the cards in view are written anew.
void GUI_ChronicleWindow::PassTime() {
    if (ChronicleHelper::GetChronicleTimeCount() != m_shownTime) ShowAll();
    for (const int step : sheet->GetItemsInViewport()) {
        if (auto* const block = sheet->GetSheetBlockHandler<Block>(step)) block->ShowTime();
    }
}

// Scrolls to a step whose reward can be taken, else to the one that is running, else to the latest.
void GUI_ChronicleWindow::OnTold(const proto::GS_CHRONICLE_WORLDMISSION_ACK&) {
    // Comes before the scrolling, which searches the entries that the sheet holds now.
    ShowAll();
    if (std::exchange(m_hasScrolled, true)) return;  // asked again after a login; the player goes on reading
    // Tuples compare from left to right and the smallest wins; false sorts before true, so refusal
    // 0 comes first. The start is negated to prefer the latest. Without rewards, steps that are
    // over with starts 100 and 200 and one ahead with start 300 give (true, 1, -100), (true, 1,
    // -200) and (true, 2, -300): the one that began at 200 is chosen.
    const auto rankOf = [](const ItemData* step) {
        // Indexed by State, so a change to the order of that enum must be repeated here.
        constexpr int kRanks[] = {2, 0, 1};  // ahead, running, over
        return std::tuple(step->refusal != 0, kRanks[static_cast<int>(step->state)], -step->beginTime);
    };
    const auto steps = sheet->GetAllItemDatas<ItemData>();
    const auto first = std::ranges::min_element(steps, {}, rankOf);
    // The list may be empty, and min_element then returns the end, which must not be dereferenced.
    if (first != steps.end()) sheet->SetViewPositionToItem(**first);
}

// A text named by the mission itself wins. Otherwise the category of the completion condition
// picks a sentence, and its KIND and Value2 fill it in; a category not handled here gives an empty
// text.
static std::string MissionText(const Mission& mission) {
    using enum EnumMissionCategory;
    if (!mission.DescTextKey.empty()) return Util::Text(mission.DescTextKey);
    const ObjID& condition = mission.CompleteCondition;
    const auto kind = static_cast<std::int64_t>(condition.KIND());
    const auto amount = [](std::int64_t count) { return Util::MakeAmountString(count); };
    // Stays empty for other kinds of owner, and the building case below tests that to pick its
    // sentence.
    const std::string owner =
        mission.OwnerType == EnumWorldMissionOwner::Guild             ? Util::Text("COMMON_CHRONICLE_PARAM_GUILD")
        : mission.OwnerType == EnumWorldMissionOwner::ServerChronicle ? Util::Text("COMMON_CHRONICLE_PARAM_SERVER")
                                                                      : "";
    // A kind of 0 means any monster and has a sentence without a level. For other kinds the
    // monster's level is shown, and a monster missing from the table gives an empty text.
    const auto beaten = [&](std::string_view oneKey, std::string_view anyKey) {
        const auto* const monster = COMMON_MONSTER_INFO::Instance().GetTABLE(kind);
        if (kind == 0) return Util::Text(anyKey);
        return monster ? Util::TextFormat(oneKey, amount(monster->Level)) : std::string();
    };
    switch (condition.Category<EnumMissionCategory>()) {
        case OwnerGuildHaveCityGrade: {
            constexpr std::string_view kCities[] = {"", "COMMON_CHRONICLE_PARAM_CITY1",
                                                    "COMMON_CHRONICLE_PARAM_CITY100", "COMMON_CHRONICLE_PARAM_CITY200"};
            // Entry 0 names no city, and std::ssize is signed, so a negative kind fails the test
            // properly. Kind 2 takes the third key; kind 4 is past the end and leaves the name
            // empty.
            const bool isKnown = kind > 0 && kind < std::ssize(kCities);
            return Util::TextFormat("MISSION_CHRONOLOGY_DESC_01", isKnown ? Util::Text(kCities[kind]) : "",
                                    amount(condition.Value2()));
        }
        case OwnerGuildMemberCount:
            return Util::TextFormat("MISSION_CHRONOLOGY_DESC_02", amount(condition.Value2()));
        case OwnerHeroPossessionUpgrade:
            return Util::TextFormat("MISSION_CHRONOLOGY_DESC_03", amount(kind));
        case OwnerBuildingUpgrade: {
            const auto* const building = COMMON_BUILDING_INFO::Instance().GetDEFAULT(kind);
            // A building without a table row is shown by its number, so that the sentence still
            // says which one is meant.
            const std::string name = building ? Util::Text(building->Name) : std::to_string(kind);
            if (owner.empty()) return *Format("{0} to level {1}", name, amount(condition.Value2()));
            return Util::TextFormat("MISSION_CHRONOLOGY_DESC_12", owner, name, amount(condition.Value2()));
        }
        case OwnerHeroEquipUpgrade:
            return Util::TextFormat("MISSION_CHRONOLOGY_DESC_14", amount(condition.Value2()));
        case OwnerDeathMonster:
            return beaten("MISSION_CHRONOLOGY_DESC_08", "MISSION_CHRONOLOGY_DESC_15");
        case OwnerDeathElite:
            return beaten("MISSION_CHRONOLOGY_DESC_09", "MISSION_CHRONOLOGY_DESC_16");
        default:
            return {};
    }
}

// The card of a step

void GUI_ChronicleWindow::Block::OnInitialized() {
    // Both buttons send the same wish, because Turn flips a card from whichever side it shows.
    NotifyOnClick(btn_showStory, kTurn);
    NotifyOnClick(btn_closeStory, kTurn);
    for (std::size_t slot = 0; slot < kSlots; ++slot) {
        // A slot can be clicked through its plain button or its reward slot; both end in one
        // handler, which looks up the type. The index is captured by value, since the loop
        // variable is gone by the time of a click.
        btn_contents[slot]->onClick.add({*this, [this, slot] { OnClickSlot(slot); }});
        rewardItemSlots[slot]->BindButtonEvent({*this, [this, slot] { OnClickSlot(slot); }});
    }
}
void GUI_ChronicleWindow::Block::OnUpdatedBlock(const ItemData& step) {
    Show(obj_base, !step.showsStory);
    Show(obj_story, step.showsStory);
    lbl_title->text = lbl_storyTitle->text = Util::Text(step.row->Text_Title);
    lbl_contents->text = lbl_story->text = Util::Text(step.row->Text_Story);
    // At most one of these three marks shows, and none on the story side or for a running step. A
    // step that is over gets obj_rewarded while its reward can be taken, and obj_finished as soon
    // as refusal holds a reason, an already taken reward included.
    Show(obj_lock, !step.showsStory && step.state == State::Ahead);
    Show(obj_finished, !step.showsStory && step.state == State::Over && step.refusal != 0);
    Show(obj_rewarded, !step.showsStory && step.state == State::Over && step.refusal == 0);
    running.Show(step.state == State::Running ? "FX_UI_CHRONICLEWINDOW" : "");
    for (std::size_t slot = 0; slot < kSlots; ++slot) ShowSlot(step, slot);
    ShowMission(step);
    ShowTime();
    // Redraws of the same step are frequent, and the picture depends only on the step, so it is
    // requested only when the block gets another one.
    if (!ChangedItem()) return;
    texture_bg->textureName = std::string(step.row->Image_Story);
    HttpImageDownloadManager::Instance().DownloadUrl(
        texture_bg->textureName, {*texture_bg, [this, url = texture_bg->textureName](Texture* texture, const auto&) {
                                      // The download may finish after the block has moved on to
                                      // another step. Comparing the captured url with the current
                                      // name drops such a late picture.
                                      if (texture && texture_bg->textureName == url) texture_bg->texture = texture;
                                  }});
}
void GUI_ChronicleWindow::Block::ShowSlot(const ItemData& step, std::size_t slot) {
    const auto shown = step.row->ListSlots()[slot];
    const auto* const content = shown.Type == kContent ? COMMON_CHRONICLE_INFO::Instance().GetContentStartData(
                                                             shown.Index, static_cast<std::uint32_t>(step.row->KIND))
                                                       : nullptr;
    Show(spr_contentsCustom[slot], content || shown.Type == kPicture);
    // Pictures and contents share this sprite: a content brings its icon from its own table row, a
    // picture from the step.
    Util::SpriteTo(spr_contentsCustom[slot], content ? content->RewardIcon : shown.IconSpriteKey);
    Show(&rewardItemSlots.objectAt(slot), shown.Type == kReward);
    if (shown.Type != kReward) return;
    ItemSlot& reward = rewardItemSlots[slot];
    reward->Make(RewardOf(*step.row, slot));
    if (step.refusal == 0) reward->BindEffect("FX_UI_MAILSHOP_SLOT");
    // Set in both directions, as the block may have shown a step whose reward could be taken just
    // before.
    reward->SetEffect(step.refusal == 0);
    // refusal is a set of bits, so this tests one reason among several. A reward refused for
    // another reason stays unlocked, without the text for a finished one.
    const bool isTaken = (step.refusal & ChronicleHelper::ALREADY_REWARDED) != 0;
    reward->SetLock(isTaken, isTaken ? Util::Text("COMMON_UI_MISSION_BUTTON_COMPLETE") : "");
}
void GUI_ChronicleWindow::Block::ShowMission(const ItemData& step) {
    const Mission* const mission = MissionOf(*step.row);
    lbl_missionContents->text = mission ? MissionText(*mission) : "";
    Show(obj_missionProgress, step.state == State::Running);
    Show(lbl_missionCount, mission != nullptr);
    // Only this type of progress is shown in numbers with a bar; the others get a plain text.
    const bool hasCount = mission && mission->ProgressType == 1;
    Show(bar_missionCount, hasCount);
    // A step without a mission has most 0, and the test avoids dividing by it. 250 of 1000 fills a
    // quarter.
    bar_missionCount->value = step.most > 0 ? static_cast<float>(step.count) / static_cast<float>(step.most) : 0;
    lbl_missionCount->text =
        hasCount ? *Format("{0} ({1:N0} / {2:N0})", Util::Text("COMMON_CHRONOLOGY_ONGOING"), step.count, step.most)
                 : Util::Text("COMMON_CHRONOLOGY_ONGOING01");
    // endTime counts from the chronicle's start, so it has to become a date before it can be
    // shown.
    const std::string end =
        Util::DateTimeToStringFully(ChronicleHelper::AddSecFromChronicleStartTime(step.endTime), {.showAsUTC = true});
    lbl_missionNotProgress->text =
        step.state == State::Ahead
            ? Util::Text("COMMON_CHRONOLOGY_UNOPEN")
            : Util::TextFormat(step.hasSucceeded ? "COMMON_CHRONOLOGY_SUCCESS" : "COMMON_CHRONOLOGY_END", end);
    Util::LabelColorTo(lbl_missionNotProgress, step.state == State::Ahead ? FONT_COLOR::WHITE_1
                                               : step.hasSucceeded        ? FONT_COLOR::SKYBLUE_2
                                                                          : FONT_COLOR::WHITE_2);
}
// Runs after each draw and also from PassTime on its own, so it fetches the entry itself and stops
// if the block has none.
void GUI_ChronicleWindow::Block::ShowTime() {
    const ItemData* const step = GetItemData();
    if (!step) return;
    // The countdown and lbl_missionNotProgress exclude each other, and a running step shows
    // neither. A step ahead whose TimeShow is 0 gets the text instead of the clock.
    const bool countsDown = step->state == State::Ahead && step->row->TimeShow != 0;
    Show(lbl_openTime, countsDown);
    Show(lbl_missionNotProgress, step->state != State::Running && !countsDown);
    lbl_remainTime->text = Util::TextFormat(
        "COMMON_CHRONOLOGY_TIMELIMIT",
        Util::RealTimeSpanToStringFully(ChronicleHelper::AddSecFromChronicleStartTime(step->endTime), {true}));
    const auto left =
        ChronicleHelper::AddSecFromChronicleStartTime(step->beginTime) - static_cast<DateTime>(RealTimer::UtcNow());
    // Rounded down, so 90 seconds show as one minute. A start that has passed before the next
    // redraw gives 0 instead of a negative time.
    const std::int64_t minutes = std::max<std::int64_t>(std::chrono::floor<std::chrono::minutes>(left).count(), 0);
    constexpr std::int64_t kDay = 24 * 60;
    // 1565 minutes are one day of 1440 and 125 more, which gives "1D 02:05". The minutes need no %
    // kDay, since a day is a whole number of hours.
    lbl_openTime->text = (minutes < kDay ? "" : std::to_string(minutes / kDay) + "D ") +
                         *Format("{0:D2}:{1:D2}", minutes % kDay / 60, minutes % 60);
}

static void Explain(const std::string& title, const std::string& text, const SceneObject& at) {
    Util::OpenToolTip(title, text, {.position = Vec2(at.position()), .positionOffset = {0, 45}, .openTime = 5});
}
void GUI_ChronicleWindow::Block::OnClickSlot(std::size_t slot) {
    const ItemData* const step = GetItemData();
    if (!step) return;
    // Tooltips hang on the plain button even if the reward slot was clicked, so they appear at the
    // same place for each type.
    const SceneObject& at = btn_contents[slot]->object();
    const auto shown = step->row->ListSlots()[slot];
    if (shown.Type == kPicture) return Explain(Util::Text(shown.Title), Util::Text(shown.Desc), at);
    if (shown.Type == kReward) {
        // Only passes the wish on; OnNotice still drops it if refusal holds a reason. Before
        // success the click explains the reward instead.
        if (step->hasSucceeded) return SendEventToSheet(&btn_contents[slot]->object(), kTake);
        return Util::OpenToolTip(RewardOf(*step->row, slot), at, {.positionOffset = {0, 45}});
    }
    const auto* const content =
        COMMON_CHRONICLE_INFO::Instance().GetContentStartData(shown.Index, static_cast<std::uint32_t>(step->row->KIND));
    if (shown.Type != kContent || !content) return;
    // A parameter written out in the table goes before one that has to be looked up as a text.
    const std::string param = !content->RewardDescParam.empty() ? std::string(content->RewardDescParam)
                                                                : Util::Text(content->RewardDescParamKey);
    Explain(Util::Text(content->RewardTitle), Util::TextFormat(content->RewardDesc, param), at);
}

// Buttons

void GUI_ChronicleWindow::OnNotice(ItemData& step, int wish) {
    if (wish == Block::kTake && step.refusal == 0) {
        AskOnceFor<proto::GS_CHRONICLE_WORLDMISSION_REWARD_ACK>(static_cast<std::uint64_t>(step.row->KIND),
                                                                SendHandle::SendGS_CHRONICLE_WORLDMISSION_REWARD_REQ,
                                                                static_cast<std::int32_t>(step.row->KIND));
    }
    // Null if the card has no block at the moment; there is then nothing to animate and the turn
    // is skipped.
    const auto* const block = sheet->GetSheetBlockHandler<Block>(sheet->GetIndexOf(step));
    if (wish == Block::kTurn && step.state != State::Ahead && block) run(Turn(step.row->KIND, block->ani_storycard));
}
// Takes the KIND and not the entry, because ShowAll replaces the entries while this routine waits.
Routine GUI_ChronicleWindow::Turn(std::int64_t kind, Ref<Animator> card) {
    // Lives as long as the routine, so input stays held for both waits, 0.7 seconds in all.
    const InputHold hold("Chronicle_Story");
    card->play("fx_ui_chroniclewindow_flip");
    co_await seconds(0.3);
    // erase returns 0 if the card wasn't turned, and only then is it added: one line for both
    // directions. ShowAll must follow, since the blocks learn of the change only through new
    // entries.
    if (m_turned.erase(kind) == 0) m_turned.insert(kind);
    ShowAll();
    co_await seconds(0.4);
}
void GUI_ChronicleWindow::OnRewarded(const proto::GS_CHRONICLE_WORLDMISSION_REWARD_ACK& answer) {
    // Searched by KIND, since the list may have been rebuilt between request and answer.
    const int place = sheet->FindItemIndexByData<ItemData>(
        [&](const ItemData& step) { return step.row->KIND == answer.ChronicleKIND(); });
    const auto* const block = sheet->GetSheetBlockHandler<Block>(place);
    if (!block) return;
    std::vector<ObjID> rewards;
    for (std::size_t slot = 0; slot < Block::kSlots; ++slot) {
        // Slots that hold no reward add an empty ObjID. The reference is valid only until the next
        // emplace_back, so it must not be kept beyond this pass.
        const ObjID& reward = rewards.emplace_back(RewardOf(*block->GetItemData()->row, slot));
        if (reward.Category() == EnumCategory::Resource) {
            GUI_ResourceDirector::ReserveResourceDirector(reward, &block->rewardItemSlots.objectAt(slot));
        }
    }
    GUI_RewardItemDirector::ReserveResourceDirector(std::move(rewards));  // everything but resources
}

static const Named<GUI_ChronicleWindow> s_named;

}  // namespace game
