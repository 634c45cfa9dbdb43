// The steps of tutorials. A step that can't find what it needs logs that and ends, so the player can go on.
#include "core/EnumNames.h"
#include "core/GameFlow.h"
#include "core/QDebug.h"
#include "core/events/Raise.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_GACHA_INFO.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "events/PlayEvents.h"
#include "model/User.h"
#include "model/base/DistrictContainer.h"
#include "model/missions/MissionContainer.h"
#include "model/missions/TriggerEventContainer.h"
#include "model/player/UserBaseData.h"
#include "platform/reports/CorvaneTrackerManager.h"
#include "requests/Events.h"
#include "requests/FunnelLog.h"
#include "story/cutscenes/CutSceneManager.h"
#include "story/tutorial/TutorialEventTrack.h"
#include "story/tutorial/TutorialManager.h"
#include "ui/guides/GUI_TutorialCutscene.h"
#include "ui/hud/GUI_HUDObjectMenu.h"
#include "ui/hud/GUI_HUDTimedTaskNotice.h"
#include "ui/missions/GUI_ChapterMissionPopup.h"
#include "ui/missions/GUI_SuppressionPopup2.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/GUIScene.h"
#include "ui/system/WorldGUIManager.h"
#include "world/battle/BattleManager.h"
#include "world/sound/SoundManager.h"

namespace game {

// Talks

struct Tutorial_TalkClip final : Tutorial_EventClip {
    // Templates store the type as a number, so the order counts: 0 waits until the window's talk
    // is over, 1 only changes the message and ends at once, 2 lets the cutscene run on while the
    // talk is shown and ends with the clip.
    enum TalkType { TALK, MESSAGE, TALK_NONSTOP };
    Setting<int> _talkType{"_talkType", TALK};
    Setting<bool> bUserInfoUse{"bUserInfoUse"};  // the player himself speaks
    Setting<std::string> szTalker{"szTalker"}, szTalkDetail{"szTalkDetail"}, _AssetName{"_AssetName"};
    Setting<std::int64_t> _TalkHeroKind{"_TalkHeroKind"}, SoundKIND{"SoundKIND"};
    Setting<bool> _LeftRight{"_LeftRight"};  // true: on the right
    Setting<int> _ModelType{"_ModelType"}, _shaderType{"_shaderType"};
    Setting<bool> bMessageOnOff{"bMessageOnOff", true}, bHideMainUI{"bHideMainUI", true};
    Setting<int> _AdditionalUIType{"_AdditionalUIType"};         // 1: shows the types of units
    Setting<std::vector<int>> _TextParamList{"_TextParamList"};  // 1: the player's name

    // Each 1 in _TextParamList adds the player's name as one argument and other numbers add
    // nothing, so {1, 5} gives one argument. Without arguments the text is taken as it is and
    // isn't run through the formatter.
    TalkDataPack Speech() const {
        std::vector<FormatArgument> params;
        const std::string name = User::UserName();
        for (const int param : _TextParamList.value) {
            if (param == 1) params.emplace_back(name);
        }
        return {
            .ShowHeroKIND = _TalkHeroKind,
            .TalkerName = bUserInfoUse ? name : Util::Text(szTalker.value),
            .Text = params.empty() ? Util::Text(szTalkDetail.value) : Util::TextFormatAll(szTalkDetail.value, params),
            .isRight = _LeftRight,
            .SoundKind = SoundKIND,
            .ShaderKind = _shaderType,
            .isModel = _ModelType == 1,
            .AssetName = _AssetName};
    }
    Routine Run() override {
        if (_talkType == MESSAGE) {
            // Neither call is awaited, so a message stays up during the following steps until
            // another clip hides it or a nonstop talk begins.
            bMessageOnOff ? window().ShowMessage(szTalkDetail.value) : window().HideMessage();
            co_return;
        }
        // Declared outside the condition so that the hold lasts until the routine ends. Message
        // clips have returned by now and therefore don't touch the main menu.
        std::optional<Held> mainMenu;
        if (bHideMainUI) mainMenu.emplace({Hold::MainMenu});
        if (_talkType == TALK) {
            // Looks one step ahead and tells the window whether another talk of type TALK follows
            // directly. A next step of another class makes the cast null and counts as no, just
            // like a missing one.
            const auto* const next = dynamic_cast<const Tutorial_TalkClip*>(track().NextStep());
            co_await window().Talk(Speech(), _AdditionalUIType == 1, next && next->_talkType == TALK);
            co_return;
        }
        window().HideMessage();
        // The cleanup sits in a destructor because the routine may be destroyed while it waits
        // below, and then only destructors run. The window and the notice are checked first, as
        // they can be gone by then. The initialiser fills the members in their declared order, so
        // keep both in step.
        const struct Talk {
            ~Talk() {
                if (window) window->Close();
                if (unitTypes) unitTypes->setActive(false);
                SoundManager::Stop_CV(EnumHeroVoice::Scenario, sound);
            }
            Ref<GUI_Talk> window;
            std::int64_t sound;
            Ref<SceneObject> unitTypes;
        } talk{Open<GUI_Talk>({.talks = {Speech()}, .uiType = GUI_Talk::UI_TYPE::FORCE}), SoundKIND,
               window().m_UnitTypeInfoNotice};
        talk.unitTypes->setActive(_AdditionalUIType == 1);
        // The wait below watches the cutscene's clock, which has to run for the clip's end to be
        // reached.
        cutscene().resume();
        // With TimeStop the clip is measured in real time instead: one of length 3 that begins at
        // real second 50 is over at 53, even if the cutscene's time hasn't moved.
        const double over = frame().realTime + length;  // TimeStop stops the cutscene's time, too
        co_await until([&] { return cutscene().time() >= end() || (TimeStop && frame().realTime >= over); });
    }
};
static const Named<Tutorial_TalkClip> s_talk;

// Waits

struct Tutorial_FillClip final : Tutorial_EventClip {  // waits while the other tracks play
    Routine Run() override {
        track().ofStep.reset();  // they need the time that TimeStop would stop
        cutscene().resume();
        // Measured on the cutscene's own clock and not in real time, so the step ends where the
        // clip ends on the timeline, however long the steps before it took.
        co_await until([this] { return cutscene().time() >= end(); });
    }
};
static const Named<Tutorial_FillClip> s_fill;

// Hides the main menu for the following steps, or shows it again.
struct Tutorial_UIClip final : Tutorial_EventClip {
    Setting<float> waitTime{"waitTime", 0.1f};
    Setting<int> ShowType{"ShowType"};  // 0: hides the menu
    Routine Run() override {
        if (ShowType == 0) {
            // The track keeps this hold, not a local variable, because it must outlast the step.
            // The counterpart is a later clip with another ShowType.
            track().HideMainUI();
        } else {
            track().ShowMainUI();
            GUIScene::Instance()->ShowMainMenuGroup();
        }
        // Without TimeStop the step ends at once and waitTime has no effect.
        if (TimeStop) co_await realSeconds(waitTime);
    }
};
static const Named<Tutorial_UIClip> s_ui;

// Waits for a time that is counted in real seconds, so a stopped game doesn't prolong it. What it
// hides itself comes back when the routine ends.
struct Tutorial_WaitTimeClip final : Tutorial_EventClip {
    Setting<float> waitTime{"waitTime", 0.1f};
    Setting<bool> bHideUI{"bHideUI"}, bMainHideUI{"bMainHideUI"}, bForcHideMainUI{"bForcHideMainUI"};
    Routine Run() override {
        std::optional<AllUIHidden> all;
        std::optional<Held> mainMenu;
        if (bHideUI) all.emplace();
        // bForcHideMainUI counts only together with bMainHideUI. It hides the menu through the
        // track, which lasts beyond this step, while the local hold ends with the wait. The cast
        // to void gives both branches the same type.
        if (bMainHideUI) bForcHideMainUI ? track().HideMainUI() : void(mainMenu.emplace({Hold::MainMenu}));
        co_await realSeconds(waitTime);
    }
};
static const Named<Tutorial_WaitTimeClip> s_waitTime;

// Waits for a cutscene other than the tutorial's own.
struct Tutorial_WaitCutsceneClip final : Tutorial_EventClip {
    Routine Run() override {
        const Held touches{Hold::Touches};
        CloseWindow();
        // The other cutscene may not have begun yet, so it gets one second to do so. Without this
        // pause the wait below would be over in the same frame. If none has begun after that
        // second, the step ends.
        if (!CutSceneManager::IsRunningAboveTutorial()) co_await realSeconds(1);
        co_await until([] { return !CutSceneManager::IsRunningAboveTutorial(); });
    }
};
static const Named<Tutorial_WaitCutsceneClip> s_waitCutscene;

// Waits until the game has entered a stage, with touches blocked on the way there.
struct Tutorial_WaitStageClip final : Tutorial_EventClip {
    Setting<int> stageType{"stageType"};
    Routine Run() override {
        // The index is the number that templates store, so entries must keep their places: 0 is
        // the territory, 2 the battle, 4 the cutscene stage. Number 3 holds Invalid and is refused
        // like a number outside the table.
        constexpr StageType kStages[] = {StageType::StageTerritory, StageType::StageField, StageType::StageBattle,
                                         StageType::Invalid, StageType::StageCutScene};
        // A negative number becomes a huge one by this cast, so the single comparison with the
        // table's size refuses it as well.
        const auto at = static_cast<std::size_t>(stageType);
        const StageType stage = at < std::size(kStages) ? kStages[at] : StageType::Invalid;
        if (stage == StageType::Invalid) {
            QDebug::LogError("No tutorial can wait for the stage {0}.", stageType.value);
            co_return;
        }
        // Replaces whatever the track held for this step. A time stop kept there ends with it, and
        // only touches stay blocked while the stage changes.
        track().ofStep.emplace({Hold::Touches});
        // For a battle the tutorial's window stays open until the battle is really running; for
        // the other stages it closes before the wait.
        if (stage != StageType::StageBattle) CloseWindow();
        co_await WaitFor([stage] { return GameFlow::IsAt(stage) && GameFlow::HasEntered(); });
        // Having entered the battle stage doesn't mean that the battle is playing yet, so the
        // steps that follow would come too early without this second wait.
        if (stage == StageType::StageBattle) co_await until([] { return BattleManager::IsPlaying(); });
        CloseWindow();
    }
};
static const Named<Tutorial_WaitStageClip> s_waitStage;

struct Tutorial_WaitEventClip final : Tutorial_EventClip {
    Setting<int> waitType{"waitType"};  // 0: a trigger event is finished; 1: a district is open
    Setting<std::vector<std::int64_t>> ParamNum{"ParamNum", {0, 0, 0}};
    Routine Run() override {
        // Only the first number is read. An empty list gives kind 0 instead of an access to a
        // missing element.
        const auto kind = static_cast<std::uint64_t>(ParamNum->empty() ? 0 : ParamNum->front());
        // Every waitType other than 1 waits for a trigger event.
        if (waitType == 1) {
            co_await WaitFor([kind] { return User::DistrictContainer().IsComplete(kind); });
        } else {
            CloseWindow();  // the event shows the player a film, a story and rewards, which he has to close
            co_await until([kind] {
                // Looked up again at each check, because the entry may disappear while the player
                // is busy with the event. A missing entry counts as finished; otherwise the
                // tutorial could wait forever.
                const auto trigger = User::TriggerEventContainer().GetData(kind);
                return !trigger || trigger->State == EnumMissionState::MissionFinished;
            });
        }
    }
};
static const Named<Tutorial_WaitEventClip> s_waitEvent;

// Starts the current forced tutorial again unless the requirement is met.
struct Tutorial_CompleteRequirementClip final : Tutorial_EventClip {
    Routine Run() override {
        if (TutorialManager::IsPlaying() && !TutorialManager::CheckCompleteRequirement()) {
            // A failed check makes the tutorial begin again, so this step must not hand over to
            // the next one. The condition is never true and holds the routine here until it is
            // destroyed from outside.
            co_await until([] { return false; });
        }
    }
};
static const Named<Tutorial_CompleteRequirementClip> s_completeRequirement;

// What the player must touch. Templates spell these enum values by name.

enum class FindMethod { Forever, Once };
enum class SliderPlace { FindInGUI, FindInSheet };
enum class SliderGoal { EqualOrHigher, EqualOrLower };
// The parameter has no name because only its type matters: it selects the overload. The numbers
// must equal the enum's values, so "Once" has to stay 1 as long as FindMethod::Once is the second
// value.
static const EnumNames& NamesOf(FindMethod) {
    static const EnumNames names("FindMethod", {{"Forever", 0}, {"Once", 1}});
    return names;
}
static const EnumNames& NamesOf(SliderPlace) {
    static const EnumNames names("SliderPlace", {{"FindInGUI", 0}, {"FindInSheet", 1}});
    return names;
}
static const EnumNames& NamesOf(SliderGoal) {
    static const EnumNames names("SliderGoal", {{"EqualOrHigher", 0}, {"EqualOrLower", 1}});
    return names;
}

// A step about a window, which is found by its name. Waits until the window is open; with FindMethod::Once, a missing
// window is passed over.
struct WindowStep : Tutorial_EventClip {
    Setting<std::string> UIName{"UIName"};
    Setting<FindMethod> _findMethodType{"_findMethodType"};
    Setting<EnumCategory> _findCategory{"_findCategory"};
    Setting<std::int64_t> _findKIND{"_findKIND"};
    Setting<bool> BlackBGActive{"BlackBGActive", true};

protected:
    // Searches anew at each call, as windows come and go during a step, and returns null while
    // there is none. The exact name goes first. Only if that fails and the name contains kBar is
    // the common bar taken, so a name made of kBar and a suffix still finds a bar.
    GUIDisplayBase* Display() const {
        constexpr std::string_view kBar = "GUI_MainBottomMenuBar";  // templates name a separate bar for each stage
        const GUIScene& scene = *GUIScene::Instance();
        GUIDisplayBase* const found = scene.GetDisplay(UIName.value);
        return found || UIName->find(kBar) == UIName->npos ? found : scene.GetDisplay(kBar);
    }
    // Meant to be asked once, before waiting. A window that exists but isn't open yet isn't passed
    // over; the step then waits for it.
    bool IsPassedOver() const { return _findMethodType == FindMethod::Once && !Display(); }
    bool IsOpened() const { return Display() && Display()->IsOpened(); }
    // The stage is noted when the wait begins, and the end of a battle counts only if the step
    // began in one. Since the wait can end without the window, callers must ask IsOpened()
    // afterwards.
    Routine Opened() const {  // or the end of the battle in which the window would open
        const bool inBattle = GameFlow::IsAt(StageType::StageBattle);
        return WaitFor([this, inBattle] { return IsOpened() || (inBattle && IsBattleOver()); });
    }
    // Call it only while the window exists, since Display() is dereferenced unchecked. An empty
    // name and a name that isn't found both give the window itself, without a log entry; Find is
    // the one that reports a missing object.
    SceneObject* Below(std::string_view name) const {  // a child of the window, or the window itself
        SceneObject* const found = name.empty() ? nullptr : FindChildRecursive(&Display()->object(), name);
        return found ? found : &Display()->object();
    }
    SceneObject* Find(SceneObject* root, std::string_view name) const {
        SceneObject* const found = FindChildRecursive(root, name);
        if (!found) QDebug::LogError("A tutorial finds no {0} in {1}.", name, UIName.value);
        return found;
    }
    // The sheet's row for the item that the step looks for, scrolled into view. Null while there is none.
    SceneObject* RowOf(UISheet& sheet) const {
        // Looks the item up by its content ID, and a negative row means that the sheet doesn't
        // list it. The row's object can still be missing after the scrolling, so callers repeat
        // this call until it returns something.
        const int row = sheet.FindTutorialItem(ObjID::MakeContentID(_findCategory.value, _findKIND.value));
        if (row < 0) return nullptr;
        sheet.SetViewPositionToItemAt(row);
        return sheet.FindBlockGameObjectAt(row);
    }
};

// Marks one thing that the player must touch. BUTTON and SHEET look inside a window, found by its
// name; the other types look for a plate over an object in the world. Both ways end in Focus,
// which waits for the touch.
struct Tutorial_FocusUIClip : WindowStep {
    enum FocusType { BUTTON, SHEET, WORLDMENU, HUD, WORLDPROGRESS_NEW };
    Setting<int> focusType{"focusType", BUTTON}, FakeClick{"FakeClick"}, StageCheck{"StageCheck"};
    Setting<std::string> UIParentName{"UIParentName"}, FocusControllerName{"FocusControllerName"};
    Setting<std::string> FocusEffectControllerName{"FocusEffectControllerName"}, _SheetItemButton{"_SheetItemButton"};
    Setting<bool> ForceTuchEixt{"ForceTuchEixt"};
    Setting<eWorldObjectOrder> _objectMenuType{"_objectMenuType"};  // a button in the menu over a world object

    Routine Run() override {
        // StageCheck 1 skips the step outside the territory, 2 skips it outside the field, and
        // other values check nothing.
        const bool isElsewhere = (StageCheck == 1 && !GameFlow::IsAt(StageType::StageTerritory)) ||
                                 (StageCheck == 2 && !GameFlow::IsAt(StageType::StageField));
        if (isElsewhere) co_return;
        const bool isInWindow = focusType == BUTTON || focusType == SHEET;
        if (isInWindow && (UIName->empty() || FocusControllerName->empty())) {
            co_return QDebug::LogError("A tutorial doesn't say what to touch.");
        }
        co_await (isInWindow ? FocusInWindow() : FocusOverWorld());
    }

private:
    Routine FocusInWindow() {
        if (IsPassedOver()) co_return;
        co_await Opened();
        if (!IsOpened()) co_return;
        Ref<SceneObject> target = Find(Below(UIParentName.value), FocusControllerName.value);
        if (!target) co_return;
        // What gets marked is searched for in the whole window, or for a sheet only in the row
        // that was found, because rows can have children with the same names.
        SceneObject* markedIn = &Display()->object();
        if (focusType == SHEET) {
            UISheet* const sheet = target->get<UISheet>();
            if (!sheet) co_return QDebug::LogError("{0} is no sheet.", FocusControllerName.value);
            Ref<SceneObject> row;
            // The assignment in the condition is intended: the wait ends as soon as there is a
            // row. It also ends when the sheet is destroyed, and then the row is null and the step
            // ends.
            co_await WaitFor([&, sheet = Ref(sheet)] { return !sheet || (row = RowOf(*sheet)); });
            if (!row) co_return;
            SceneObject* const button = FindChildRecursive(row, _SheetItemButton.value);
            // If the row has no child with that name, the whole row is what the player must touch.
            target = button ? button : row.get();
            markedIn = row;
        }
        const std::string& marked = FocusEffectControllerName.value;
        co_await Focus(target, marked.empty() ? nullptr : FindChildRecursive(markedIn, marked), Display());
    }
    Routine Focus(Ref<SceneObject> target, SceneObject* marked, GUIDisplayBase* display) {
        co_await window().Focus({.target = target,
                                 .marked = marked,
                                 .display = display,
                                 .click = static_cast<ClickOption>(FakeClick.value),
                                 .BlackBGActive = BlackBGActive,
                                 .ForcedTuchExit = ForceTuchEixt});
    }

    // WORLDMENU finds the menu by the order it offers. The other types go through the open plates
    // and compare the owner's content ID: HUD accepts any plate of that owner, WORLDPROGRESS_NEW
    // only a GUI_HUDTimedTaskNotice.
    BillboardDisplay* Plate() const {  // the plate to touch; null while there is none
        const WorldGUIManager& plates = *GUIScene::WorldGUIManager();
        if (focusType == WORLDMENU) return plates.FindObjectMenuDisplay(_objectMenuType);
        const std::uint64_t owner = ObjID::MakeContentID(_findCategory.value, _findKIND.value);
        for (GUIDisplayBase* const display : plates.OpenedDisplays()) {
            auto* const plate = dynamic_cast<BillboardDisplay*>(display);
            const bool isWanted = focusType == HUD || dynamic_cast<GUI_HUDTimedTaskNotice*>(display);
            if (plate && isWanted && plate->OwnerObjID().ContentID() == owner) return plate;
        }
        return nullptr;
    }
    Routine FocusOverWorld() {
        constexpr float kGlide = 0.25f;
        if (_findMethodType == FindMethod::Once && !Plate()) co_return;
        co_await WaitFor([this] { return Plate() && Plate()->IsOpened(); });
        const Ref<BillboardDisplay> plate = Plate();
        const auto* const menu = dynamic_cast<const GUI_HUDObjectMenu*>(plate.get());
        // Only an object menu has order buttons. With another kind of plate this stays null, and a
        // WORLDMENU step then logs and ends.
        Button* const order = menu ? menu->GetOrderButton(_objectMenuType) : nullptr;
        const Ref<SceneObject> target = focusType == WORLDMENU
                                            ? (order ? &order->object() : nullptr)
                                            : FindChildRecursive(&plate->object(), FocusControllerName.value);
        if (!target) co_return QDebug::LogError("A tutorial finds nothing to touch over {0}.", _findKIND.value);
        {
            // The inner block ends these holds before Focus is called. If they lasted longer, the
            // touch that the step waits for would be blocked, too.
            const Held held{Hold::Camera, Hold::Touches};  // a touch beside the menu would close it
            GameCameraController::SetTargetPos(target->position(),
                                               {.seconds = kGlide, .height = HeightCorrection::CALCULATE});
            co_await realSeconds(kGlide);
        }
        // Both are checked again, because the plate may have closed while the camera was gliding.
        if (target && plate) co_await Focus(target, nullptr, plate);
    }
};
static const Named<Tutorial_FocusUIClip> s_focusUI;

// Opens what a tutorial needs, or points at a button while the button's mission is still to be done.
struct Tutorial_ExtraCommandClip final : Tutorial_FocusUIClip {
    enum Command { NONE, CHAPTER_OPEN, CHAPTER_FOCUS, CHAPTER_FOCUS_REWARD, GACHA, SUPPRESSION_OPEN };
    Setting<int> CommandType{"CommandType", NONE};
    // The mission; 1 if the button is in a sheet; the category and kind of the sheet's item.
    Setting<std::vector<std::int64_t>> ParamNum{"ParamNum"};
    Setting<std::vector<std::string>> ParamString{"ParamString"};  // names of the window, the sheet and the button

    Routine Run() override {
        // Fills short lists with zeros and empty strings so that at() below can't throw, and
        // leaves longer lists whole. {7} becomes {7, 0, 0, 0}: mission 7, and the button isn't in
        // a sheet.
        ParamNum.value.resize(std::max<std::size_t>(ParamNum->size(), 4));
        ParamString.value.resize(std::max<std::size_t>(ParamString->size(), 3));
        if (CommandType == CHAPTER_OPEN) Open<GUI_ChapterMissionPopup>({GUI_ChapterMissionPopup::OpenType::Tutorial});
        if (CommandType == SUPPRESSION_OPEN) Open<GUI_SuppressionPopup2>({.stageKind = 1});
        if (CommandType == GACHA) {
            SendHandle::SendGS_GACHA_PLAY_REQ(COMMON_GACHA_INFO::CONST_TUTORIAL_GACHA_KIND, true, 1);
        }
        // Ends the commands that only open a window or send a request, since IsStillToBeDone is
        // false for them.
        if (!IsStillToBeDone()) co_return;
        const bool isInSheet = ParamNum->at(1) == 1;
        // From here on the parameters are translated into the settings of Tutorial_FocusUIClip,
        // whose Run then does the work. They must be set before that call, and they replace what
        // the template gave for the same settings.
        UIName = ParamString->at(0);
        focusType = isInSheet ? SHEET : BUTTON;
        // In a sheet the second string names the sheet and the third the button in the item's row.
        // Otherwise the third string names the button in the window itself.
        FocusControllerName = ParamString->at(isInSheet ? 1 : 2);
        _SheetItemButton = ParamString->at(2);
        _findCategory = static_cast<EnumCategory>(ParamNum->at(2));
        _findKIND = ParamNum->at(3);
        BlackBGActive = false;
        co_await Tutorial_FocusUIClip::Run();
    }

private:
    // A mission that the player doesn't have counts as nothing to do. CHAPTER_FOCUS wants a
    // mission that isn't finished, CHAPTER_FOCUS_REWARD one whose SelectRewardList is still empty.
    bool IsStillToBeDone() const {
        const auto mission = User::MissionContainer().GetMission(static_cast<std::uint64_t>(ParamNum->at(0)));
        if (CommandType == CHAPTER_FOCUS) return mission && mission->State != EnumMissionState::MissionFinished;
        return CommandType == CHAPTER_FOCUS_REWARD && mission && mission->SelectRewardList.empty();
    }
};
static const Named<Tutorial_ExtraCommandClip> s_extraCommand;

// Has the player drag a slider to a value. The slider is in a window or, with FindInSheet, in the
// row of a sheet that belongs to the wanted item.
struct Tutorial_DragSliderClip final : WindowStep {
    Setting<SliderPlace> _findUI{"_findUI"};
    Setting<SliderGoal> _valueConditionCheck{"_valueConditionCheck"};
    Setting<std::string> UITargetParentName{"UITargetParentName"}, UITargetName{"UITargetName"};
    Setting<std::string> UISheetName{"UISheetName"};
    Setting<float> TargetValue{"TargetValue"};

    Routine Run() override {
        if (IsPassedOver()) co_return;
        co_await Opened();
        if (!IsOpened()) co_return;
        Ref<SceneObject> root = Below(UITargetParentName.value);
        if (_findUI == SliderPlace::FindInSheet) {
            SceneObject* const found = Find(root, UISheetName.value);
            UISheet* const sheet = found ? found->get<UISheet>() : nullptr;
            if (!sheet) co_return;
            // The row replaces the window as the root, so UITargetName below is searched for only
            // in the wanted item and not in its neighbours.
            co_await WaitFor([&, sheet = Ref(sheet)] { return !sheet || (root = RowOf(*sheet)); });
            if (!root) co_return;
        }
        SceneObject* const found = Find(root, UITargetName.value);
        Slider* const slider = found ? found->get<Slider>() : nullptr;
        // Without a slider the step simply ends. The last but one argument turns the goal into a
        // flag: true if the value must reach TargetValue from below, false if it must come down to
        // it.
        if (slider)
            co_await window().DragSlider(slider, TargetValue, _valueConditionCheck == SliderGoal::EqualOrHigher,
                                         BlackBGActive);
    }
};
static const Named<Tutorial_DragSliderClip> s_dragSlider;

// Steps that only send messages

struct Tutorial_FunnelLogClip final : Tutorial_EventClip {
    Setting<int> eventID{"eventID"};
    Routine Run() override {
        Util::SendFunnelLog(std::int64_t{eventID});
        // This makes Run a coroutine. Without it the function would be an ordinary one that
        // returns no Routine.
        co_return;
    }
};
static const Named<Tutorial_FunnelLogClip> s_funnelLog;

struct Tutorial_CorvaneLogClip final : Tutorial_EventClip {
    Setting<int> eLogType{"eLogType"}, eventID{"eventID"};
    bool ClearBattleSkill() const override { return false; }
    Routine Run() override {
        // Type 1 goes to one tracker call, every other number to the funnel. Neither is awaited,
        // so the tutorial goes on at once.
        if (eLogType == 1) {
            CorvaneTrackerManager::TrackerAppsflyerEvent(eventID);
        } else {
            CorvaneTrackerManager::TrackerEventFunnelKpi(eventID);
        }
        co_return;
    }
};
static const Named<Tutorial_CorvaneLogClip> s_corvaneLog;

struct SendDispatchMessage final : Tutorial_EventClip {
    Setting<int> eEventType{"eEventType"};  // 1: shows or hides the levels over buildings
    Setting<bool> IsShow{"IsShow"};
    Routine Run() override {
        if (eEventType == 1) Raise(DISPATCH_HIDE_BUILDING_LV{IsShow});
        co_return;
    }
};
static const Named<SendDispatchMessage> s_sendDispatchMessage;

}  // namespace game
