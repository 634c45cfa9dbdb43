/*
 * Tells in lines of text what the running client does, and turns typed words into touches. Update
 * runs through the Show functions, which read live game state and compare it with what was told
 * before, so that a line comes with a change and not with each frame. The same pass rebuilds
 * m_choices, the numbered list in which Press later looks up what was typed, and notes in
 * m_changed the frame of the last change. From these and m_isAtHome follows whether the client
 * waits for a touch, rests at home or is stuck.
 */
#include "debug/Terminal.h"

#include <algorithm>
#include <cctype>
#include <cmath>

#include "app/FieldMove.h"
#include "app/StageManager.h"
#include "app/StartCoWorker.h"
#include "core/EnumNames.h"
#include "core/Enums.h"
#include "core/content/GuildBuildingKind.h"
#include "core/text/Format.h"
#include "debug/Example.h"
#include "engine/Assets.h"
#include "engine/Audio.h"
#include "engine/Camera.h"
#include "engine/Device.h"
#include "engine/Frame.h"
#include "engine/Touch.h"
#include "engine/Tween.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/chat/ChatUIHelper.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/loading/NetGameDataLoader.h"
#include "model/missions/MissionContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "model/troops/UnitContainer.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "pending/NotBuilt.h"
#include "platform/patch/Launcher.h"
#include "requests/Battles.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/controls/CustomTypewriterEffect.h"
#include "ui/hud/GUI_HUDObjectMenu.h"
#include "ui/modes/GUI_SniperHeadupWindow.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/GUIScene.h"
#include "ui/system/WorldGUIManager.h"
#include "ui/title/GUI_TitleScreen.h"
#include "ui/video/GUI_VideoBack.h"
#include "world/IWorldObjUI.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleManager.h"
#include "world/camera/CamComponent.h"
#include "world/camera/GameCameraController.h"
#include "world/camera/TerritoryFocus.h"
#include "world/effects/EffectEntity.h"
#include "world/field/FieldRoot.h"
#include "world/field/FieldTaskViews.h"
#include "world/field/WFieldObjContainer.h"
#include "world/field/WOFViewCellCluster.h"
#include "world/field/WOViewField.h"
#include "world/modes/CameraComponent_MachineGunView.h"
#include "world/sound/SoundManager.h"
#include "world/territory/BuildingCVTO.h"
#include "world/territory/WTerritoryObjContainer.h"

namespace game {

// ShowHome has to come before ShowShop and ShowStuck, since both read the m_isAtHome that it sets.
// ShowStuck is last, so that a change which the others find in this frame already counts for it.
void Terminal::Update() {
    ShowState();
    ShowPlaying();
    ShowProgress();
    ShowWindows();
    ShowChoices();
    ShowHome();
    ShowShop();
    ShowStuck();
}

// Pads the topic to nine columns so that the texts line up, with at least one space after a longer
// one: "battle" gets three spaces, a topic of ten letters gets one. It leaves m_changed alone;
// whoever calls it must note a change himself.
void Terminal::Print(std::string_view about, const std::string& text) {
    std::string line(about);
    line.resize(std::max<std::size_t>(line.size() + 1, 9), ' ');
    m_print(line + text);
}
// Used to compare texts, not to print them. The letter is an unsigned char because isdigit is
// undefined for negative values, which bytes beyond ASCII may have as a plain char. Signs and
// punctuation stay, so "12:59" equals "13:00", but "-5" differs from "5".
static std::string WithoutNumbers(std::string text) {
    std::erase_if(text, [](unsigned char letter) { return std::isdigit(letter); });
    return text;
}
// Topic and part together are the key under which the last text is kept; a new key starts with an
// empty one. Any difference counts as a sign of life in m_changed, but a line needs one beyond
// digits: "(12, 40)" after "(11, 40)" resets the clock of ShowStuck and prints nothing. The new
// text is stored last, as both comparisons need the old one.
void Terminal::Show(std::string_view about, const std::string& text, std::string_view part) {
    std::string& shown = m_shown[std::string(about).append(part)];
    if (shown != text) m_changed = frame();
    if (WithoutNumbers(shown) != WithoutNumbers(text)) Print(about, text);
    shown = text;
}

// Takes a share of one, not a percentage: 0.456 becomes "46 %".
static std::string Percent(double part) {
    return std::to_string(std::lround(part * 100)) + " %";
}
// The health figures are digits, which Show disregards, so a line comes when the result changes
// and not with each hit. Each hit that moves a figure still counts as a change, which keeps a long
// battle from looking stuck.
void Terminal::ShowBattle() {
    const BattleInfo& battle = BattleManager::Info();
    const auto health = [](TeamSide side) {
        return Percent(BattleContainer::Instance().GetTeamHealthInfo(side).Ratio01());
    };
    const char* const result = battle.WinTeamID.IsEmpty()                ? "goes on"
                               : battle.WinTeamID == battle.PlayerTeamID ? "is won"
                                                                         : "is lost";
    Show("battle", *Format("{0} (health {1} : {2})", result, health(TeamSide::TEAM_SIDE_ATTACKER),
                           health(TeamSide::TEAM_SIDE_DEFENDER)));
}

void Terminal::ShowState() {
    Show("stage", *Format("{0} ({1})", StageManager::GetStageName(), activeScene()));
    const NetGame& session = NetGame::Instance();
    Show("server", session.IsOpen() ? "connected" : session.IsConnecting() ? "connecting" : "not connected");
    // Nothing is said of the login until the first server has accepted it; the same topic then
    // moves on from "accepted" to "in the game".
    if (RuntimeData::AuthServerLogined) Show("login", RuntimeData::GameServerLogined ? "in the game" : "accepted");
    if (const CamComponent* const view = GameCameraController::CurCamComponet()) Show("view", view->classInfo().name);
    if (const BGMSound music = SoundManager::PlayingBGM(); music.isUsed) Show("music", music.m_bgmSoundName);
    if (!BattleContainer::Instance().GetAllUnits().empty()) ShowBattle();
    // Without a loader the function ends here, so neither the loaded groups nor the marches are
    // told.
    if (!NetGameDataLoader::ValidInstance()) return;
    for (const auto group : EnumValues<eLoaderGroup_ENUM>()) {
        // The enum also holds markers at its ends, which are no groups to load.
        if (group <= eLoaderGroup_ENUM::__NOOP || group >= eLoaderGroup_ENUM::__FINISHED) continue;
        // The group's name is both text and part: each group has its own entry in m_shown and is
        // told once, when it is first seen loaded.
        if (NetGameDataLoader::Instance().IsLoaded(group)) Show("data", EnumText(group), EnumText(group));
    }
    if (StageManager::IsInGame()) ShowMarches();
}

// Joins what describe says of each entry in the container. An empty description leaves the entry
// out without a stray comma, and if nothing remains the answer is "none", so a line does not end
// in a blank.
template <class Contents, class Describe>
static std::string Listed(const Contents& contents, const Describe& describe) {
    std::string all;
    for (const auto& [id, content] : contents.Repository()) {
        const std::string one = describe(*content);
        if (!one.empty()) all += (all.empty() ? "" : ", ") + one;
    }
    return all.empty() ? "none" : all;
}
static std::string Resources() {
    return Listed(User::ResourcePointContainer(), [](const auto& resource) {
        return resource.Count > 0 ? *Format("{0} {1}", resource.Kind(), resource.Count) : std::string();
    });
}
void Terminal::ShowMarches() {
    const auto marches = Field::FieldTaskContainer().GetMyData();
    // The exchange stores whether troops are out now and returns whether they were in the frame
    // before. Only the step from some marches to none prints the spoils, once for the last one to
    // end and not for each.
    if (std::exchange(m_isAway, !marches.empty()) && marches.empty()) Print("spoils", "he now has " + Resources());
    for (const auto& march : marches) {
        const IWorldObjUI* const view = FieldTaskViews::Find(march->MyObjID);
        // The figure in the world knows best where it is; a march without one gets its place from
        // its own progress.
        const Vec3 at = view ? view->MovingPlace() : march->CalcProgressPos();
        // The ID as part keeps several marches from overwriting one another's text. While one
        // moves, its rounded coordinates change, which holds off ShowStuck; a line comes when its
        // state changes or a coordinate changes its sign.
        Show("march", *Format("{0} ({1}, {2})", march->FieldTaskState, std::lround(at.x), std::lround(at.z)),
             march->MyObjID.ToString());
    }
}

// Each effect and sound once, as it begins.
void Terminal::ShowPlaying() {
    if (!m_isListening) return;
    // A Ref becomes empty once its component is gone. Dropping those keeps the list from growing
    // for as long as one listens.
    std::erase_if(m_playing, [](const auto& known) { return !known; });
    const auto tell = [this](std::string_view about, Component& playing) {
        // Known by the component and not by its name, so two effects with one name are both told.
        // A source that stops and plays again stays in the list and is not told a second time.
        if (std::ranges::any_of(m_playing, [&](const auto& known) { return known.get() == &playing; })) return;
        m_playing.emplace_back(playing);
        Print(about, playing.object().name);
    };
    for (const SceneObject* const root : rootObjects()) {
        for (EffectEntity* const effect : root->getAll<EffectEntity>()) tell("effect", *effect);
        for (AudioSource* const source : root->getAll<AudioSource>()) {
            // An effect counts as soon as it exists, but a sound source may be there in silence,
            // so it has to be playing.
            if (source->isPlaying()) tell("sound", *source);
        }
    }
}

void Terminal::ShowProgress() {
    const GUIScene* const scene = GUIScene::Instance();
    const auto* const title = scene ? scene->GetDisplay<GUI_TitleScreen>() : nullptr;
    if (!title || !title->IsOpened() || title->LastLog().empty()) return;
    const auto category = std::to_string(static_cast<int>(title->Category()));  // several works report by turns
    // The category as part gives each work its own last text. With a shared one, two works that
    // report by turns would print a line at every turn.
    Show("title", *Format("{0}, {1} of all", title->LastLog(), Percent(title->GetProgressTotal())), category);
    // The patch has figures of its own, which are read only while that worker runs.
    if (!StartCoWorker::IsWorking(StartCoWorker::eWork_Type::RscPatch)) return;
    const auto& status = QPatch::Launcher::Instance().progress.status;
    if (!status.taskStatus.empty()) {
        Show("patch", *Format("{0} ({1} of {2}, {3})", status.taskStatus, status.totalTaskProcessedCount,
                              status.totalTaskCount, Percent(status.totalProcessedPercent / 100)));
    }
}

// All that a player could read there, once it is typed out.
static std::string TextsOf(const GUIDisplayBase& window) {
    std::string texts;
    for (const Label* const label : window.object().getAll<Label>()) {
        const auto* const typing = label->object().get<CustomTypewriterEffect>();
        // Half-typed words would change the window's text again and again. Left out until the
        // effect is done, they appear at once, and ShowWindows then prints the window anew.
        if (typing && typing->IsActive()) continue;
        const std::string text = label->shownText();
        if (label->isVisible() && !text.empty()) texts.append(texts.empty() ? "" : " | ").append(text);
    }
    return texts;
}
static std::map<int, std::string> OpenWindows() {  // by their number; those of the phone itself have negative ones
    std::map<int, std::string> open;
    for (const Alert& alert : device().alerts) {
        // The size is read before the entry is added: the first alert becomes -1, the second -2.
        open[-static_cast<int>(open.size()) - 1] = "the phone: " + alert.title + " | " + alert.message;
    }
    const GUIScene* const scene = GUIScene::Instance();
    for (const GUIDisplayBase* const window : scene ? scene->Displays() : std::vector<GUIDisplayBase*>()) {
        if (!window->IsOpened()) continue;
        // The title screen appears by name alone, because ShowProgress tells its log and progress.
        const std::string texts = dynamic_cast<const GUI_TitleScreen*>(window) ? "" : TextsOf(*window);
        open[window->InstanceID()] = window->classInfo().name + (texts.empty() ? "" : ": ") + texts;
    }
    return open;
}
// Works in two steps. m_windows holds what the last frame saw, and as long as this one differs,
// even by a digit, nothing is printed. Once two frames in a row agree, the result is compared with
// m_shownWindows, which holds what was told. A window that opens and closes again before that
// leaves no line.
void Terminal::ShowWindows() {
    const auto open = OpenWindows();
    if (std::exchange(m_windows, open) != open) {  // a new window may need a frame to find its words
        m_changed = frame();
        return;
    }
    // Windows told before but no longer open are reported with their last text and forgotten in
    // the same go.
    std::erase_if(m_shownWindows, [&](const auto& shown) {
        if (open.contains(shown.first)) return false;
        Print("closed", shown.second);
        return true;
    });
    for (const auto& [number, window] : open) {
        // A window not told before gets an empty text here, which its name differs from, so it is
        // printed. Later on, a mere countdown in it is stored without a line.
        std::string& shown = m_shownWindows[number];
        if (WithoutNumbers(shown) != WithoutNumbers(window)) Print("window", window);
        shown = window;
    }
}

static bool AnswersTouches(const UIButtonBase& button) {
    const auto* const own = dynamic_cast<const UIButtonEx*>(&button);
    return button.isEnabled() || (own && own->allowOnClickEventWhenDisabled);  // such as the tabs not chosen
}
// Looks for the best name in turn: the first label with words, then the sheet with the row counted
// from 1 (index 0 is "1"), then the object's own name. If another button of the window shares that
// name, the parent's goes before it: two called "Ok" become "Left/Ok" and "Right/Ok". For this it
// needs all buttons, also those that do not answer.
static std::string NameOf(const UIButtonBase& button, const std::vector<UIButtonBase*>& all) {
    for (const Label* const label : button.object().getAll<Label>()) {
        if (const std::string text = label->shownText(); !text.empty()) return text;
    }
    const auto* const row = button.object().get<UISheetBlockBase>();  // with pictures only
    if (row && row->Sheet()) return *Format("{0} {1}", row->Sheet()->object().name, row->Index() + 1);
    const auto isNamesake = [&](const UIButtonBase* other) {
        return other != &button && other->object().name == button.object().name;
    };
    const bool isOneOfMany = std::ranges::any_of(all, isNamesake);
    return (isOneOfMany ? button.object().parent()->name + "/" : "") + button.object().name;
}
std::vector<Terminal::Choice> Terminal::ButtonsOf(const GUIDisplayBase& window) {
    auto buttons = window.object().getAll<UIButtonBase>();
    // A higher y is further up, so rows come from top to bottom and buttons within a row from left
    // to right. The stable sort leaves those at the same place in the order found, so that their
    // numbers do not jump between frames.
    std::ranges::stable_sort(buttons, [](const UIButtonBase* a, const UIButtonBase* b) {  // as one reads them
        const Vec3 left = a->object().position(), right = b->object().position();
        return left.y != right.y ? left.y > right.y : left.x < right.x;
    });
    std::vector<Choice> choices;
    for (UIButtonBase* const button : buttons) {
        if (!AnswersTouches(*button)) continue;
        // The choice is kept until somebody types, and by then the button may be gone. The Ref is
        // empty in that case, and the touch answers false instead of reaching for a lost object.
        choices.push_back({NameOf(*button, buttons), [it = Ref<UIButtonBase>(button)] { return it && tap(*it); }});
    }
    for (Input* const input : window.object().getAll<Input>()) {
        // Touching a field only selects it. The next text given to Press then goes into it,
        // whatever that text is.
        choices.push_back({"write " + input->object().name, [it = Ref<Input>(input)] {
                               if (it) it->setSelected(true);
                               return bool(it);
                           }});
    }
    return choices;
}
// The view goes there, then a finger touches it.
static bool Touch(const Ref<SceneObject>& thing, Vec3 place) {
    // Answers true as soon as the touch is under way; whether it hits anything is not known yet.
    if (!thing) return false;
    GameCameraController::SetPosition(place, HeightCorrection::CALCULATE);
    // Runs 0.2 seconds after the view was sent there. The point on the screen is worked out only
    // now, as it depends on where the camera stands, and the thing is checked again since it may
    // have vanished meanwhile. The finger lifts 0.05 seconds later.
    const auto press = [thing, place] {
        const Camera* const camera = GameCameraController::GetCamera(CameraLayerType::C1);
        if (!thing || !camera) return;
        const Vec3 at = camera->worldToScreen(place);
        touchDown(0, {at.x, at.y});
        delayedCall(0.05, [] { touchUp(0); });
    };
    delayedCall(0.2, press);
    return true;
}
// Behind the main screen lies the world: the menu of what was touched, or the player's buildings at home, or what is in
// sight on the field.
std::vector<Terminal::Choice> Terminal::ChoicesInWorld() {
    if (!StageManager::IsInGame() || !StageManager::IsUpdateState()) return {};  // the title or a cover lies above it
    const WorldGUIManager* const plates = GUIScene::WorldGUIManager();
    if (const auto* const menu = plates ? plates->FindOpenedDisplay<GUI_HUDObjectMenu>() : nullptr) {
        return ButtonsOf(*menu);
    }
    std::vector<Choice> choices;
    for (WOViewTerritory* const view : WTerritoryObjContainer::All()) {
        const auto* const building = dynamic_cast<BuildingCVTO*>(view);
        // Other views of the territory, and building views with no building behind them, are no
        // choices.
        if (!building || !building->Building()) continue;
        const Ref<SceneObject> object = view->object();
        choices.push_back({EnumText(building->buildingKind.value),
                           [object] { return object && Touch(object, Util::GetBuildingFocusPosition(*object)); }});
    }
    // Our own game server begins a small battle for any march, also for one that never left.
    const auto fight = [] { return SendHandle::SendGS_BATTLE_ENTER_REQ(ObjID(EnumCategory::FieldTask, 0, 1), false); };
    // Offered only where buildings were found.
    if (!choices.empty()) choices.push_back({"Fight", fight});
    if (!StageManager::IsCurrentStage(StageType::StageField)) {
        // The comma lets the choice answer true, whatever the call before it returns.
        if (!choices.empty()) choices.push_back({"To the field", [] { return Util::ToField(), true; }});
        return choices;
    }
    for (const auto& [id, object] : Field::FieldObjectContainer().Repository()) {
        WOViewField* const view = WFieldObjContainer::FindFieldObject(id);
        // An object of the field without a view is not in sight and cannot be touched.
        if (!view) continue;
        choices.push_back({EnumText(id.Category()) + " " + std::to_string(id.DatabaseID()),
                           [it = Ref<WOViewField>(view)] {  // not the corner of its cells, which the ray may pass
                               // Half a cell further in x and z is the middle: an object at (12,
                               // 40) is touched at (12.5, 40.5).
                               return it && Touch(it->object(), it->MovingPlace() + Vec3{0.5f, 0, 0.5f});
                           }});
    }
    if (const FieldRoot* const field = FieldRoot::Instance()) {  // beside the base
        // Four cells off on both axes: with the base at (100, 100) this is (104, 96). Touch gets
        // the cell's y as z, since the ground lies in the plane of x and z.
        const FieldCell place{User::Instance().PosX + 4, User::Instance().PosY - 4};
        const Ref<SceneObject> ground = field->object();
        choices.push_back({"Free ground", [=] { return Touch(ground, {place.x, 0, place.y}); }});
        choices.push_back({"Place a headquarters", [place] {
                               const ObjID building(EnumCategory::GuildBuilding, EnumGuildBuildingKind::Headquarters);
                               WOFViewCellCluster::Create({WOFViewCellCluster::BUILD, building, 1}, place);
                               return true;
                           }});
    }
    if (!choices.empty()) choices.push_back({"Back home", [] { return Util::BackHome(), true; }});
    return choices;
}
// Along a weapon he aims at the marks, and where no window is he fires.
std::vector<Terminal::Choice> Terminal::ChoicesAtWeapon() {
    // Called while a window of the scene is open, so the scene is there and needs no check.
    const CamComponent* const view = GameCameraController::CurCamComponet();
    // The cast of a null view is null as well, so a missing camera also ends here.
    if (!dynamic_cast<const ScopeCamera*>(view)) return {};
    std::vector<Choice> choices;
    // Without this window there are no targets to name, but one can still shoot.
    const auto* const marks = GUIScene::Instance()->GetDisplay<GUI_SniperHeadupWindow>();
    for (const auto& mark : SniperViewManager::Marks()) {
        SniperHeadUpIcon* const icon = marks ? marks->Icon(mark.kind) : nullptr;
        if (!icon) continue;
        choices.push_back({"Target " + std::to_string(mark.kind),
                           [it = Ref<SniperHeadUpIcon>(icon)] { return it && tap(*it->m_btn_Click); }});
    }
    // A machine gun keeps firing while the finger is down, so it is held for two seconds; the
    // other scopes get a short tap in the middle of the screen.
    const double time = dynamic_cast<const CameraComponent_MachineGunView*>(view) ? 2 : 0.05;
    choices.push_back({"Shoot", [time] {
                           touchDown(0, screenSize() / 2.0f);
                           delayedCall(time, [] { touchUp(0); });
                           return true;
                       }});
    return choices;
}
// Goes down from the top and stops where a player's finger would: at an alert, else at the first
// ordinary window with buttons. Bars add their buttons and let the search go on. The main screen
// lets the world through, whose choices then come first in the list.
std::vector<Terminal::Choice> Terminal::ChoicesOfTopmost() {
    std::vector<Choice> choices;
    if (!device().alerts.empty()) {
        // The last alert is the one on top. Its buttons are the whole answer, as it covers all
        // windows.
        for (const Alert::Button& button : device().alerts.back().buttons) {
            choices.push_back({button.text, [text = button.text] { return clickAlert(text); }});
        }
        return choices;
    }
    std::vector<GUIDisplayBase*> windows;
    if (const GUIScene* const scene = GUIScene::Instance()) windows = scene->Displays();
    std::erase_if(windows, [](const GUIDisplayBase* window) { return !window->IsOpened(); });
    // Greatest depth first, and at equal depth the higher number: (5, 12) comes before (5, 9), and
    // that before (3, 40).
    std::ranges::sort(windows, std::greater(), [](const GUIDisplayBase* window) {
        return std::pair(window->CurrentDisplayPanelDepth(), window->InstanceID());
    });
    bool isAtMainScreen = false;
    for (const GUIDisplayBase* const window : windows) {
        if (dynamic_cast<const BillboardDisplay*>(window)) continue;
        const std::string_view name = window->classInfo().name;
        if (name == "GUI_SniperHeadupWindow") continue;  // it lies over the world
        const bool isMainScreen = name.starts_with("GUI_Main");
        const bool isBar = name == "GUI_WindowTitleMenuBar" || name == "GUI_WindowChattingBar";
        const std::vector<Choice> buttons = ButtonsOf(*window);
        // A window without buttons does not stop the search. Once a main screen was met, only
        // further parts of it count, and what else lies below is passed over.
        if (buttons.empty() || (isAtMainScreen && !isMainScreen)) continue;
        choices.insert(choices.end(), buttons.begin(), buttons.end());
        // The targets and the trigger are no buttons of this window, so they are added to its own.
        // It is neither main screen nor bar, so the search ends with it.
        if (name == "GUI_Sniper" || name == "GUI_MachineGun") {
            for (Choice& choice : ChoicesAtWeapon()) choices.push_back(std::move(choice));
        }
        if (!isMainScreen && !isBar) return choices;
        isAtMainScreen |= isMainScreen;
    }
    if (!isAtMainScreen && !choices.empty()) return choices;  // a window that has no buttons but those of its bars
    std::vector<Choice> inWorld = ChoicesInWorld();
    choices.insert(choices.begin(), inWorld.begin(), inWorld.end());
    // Marks the whole list alike, so IsAsking may look at the first choice and know it for all.
    for (Choice& choice : choices) choice.canWait = true;
    return choices;
}
// Rebuilds the list in each frame, so a typed number refers to the latest one. As with the
// windows, a question has to stay the same for two frames before it is printed. Each change starts
// m_askedSince anew, from which HasChoices measures the time to read.
void Terminal::ShowChoices() {
    m_choices = ChoicesOfTopmost();
    std::string names;
    for (std::size_t i = 0; i < m_choices.size(); ++i) {
        names += *Format("{0}[{1}] {2}", i ? "  " : "", i + 1, m_choices[i].name);
    }
    // The numbers in brackets go as well: "[1] Attack 00:59" is compared as "[] Attack :".
    const std::string question = WithoutNumbers(names);  // clocks go on
    if (std::exchange(m_question, question) != question) {
        m_askedSince = frame().realTime;
    } else if (std::exchange(m_shownQuestion, question) != question && !names.empty()) {
        Print("touch", names);
    }
}
bool Terminal::Offers(std::string_view button) const {
    return std::ranges::find(m_choices, button, &Choice::name) != m_choices.end();
}
// The order of the checks decides. A selected input field takes any text, even "back" or a number;
// then come the commands, and only then the buttons. A button whose name is also a command can
// thus be reached by its number alone.
void Terminal::Press(std::string_view wanted) {
    const Ref<SceneObject> touched = UiCamera::selectedObject;
    if (Input* const input = touched ? touched->get<Input>() : nullptr) {  // as with the keyboard of a phone
        input->value = std::string(wanted);
        input->submit();
        return input->setSelected(false);
    }
    if (wanted.starts_with('/')) {
        ChatUIHelper::Instance().SendChat(wanted, ChatUIHelper::Emoticons::Allowed);
        return;
    }
    if (wanted.starts_with("buy ")) return Buy(wanted.substr(4));
    if (wanted.starts_with("example")) return Example::Run(wanted.substr(7), m_print);
    if (wanted == "back") return keyPressed(Key::Escape);
    if (wanted == "listen") return void(m_isListening = !m_isListening);
    for (std::size_t i = 0; i < m_choices.size(); ++i) {
        // Number and name are tried together from the top, so of several buttons with one name the
        // first is touched.
        if (wanted != std::to_string(i + 1) && wanted != m_choices[i].name) continue;
        if (!m_choices[i].touch()) Print("touch", "something lies above it");
        // With both texts emptied, the next two frames take the list for a new one and print it,
        // even if the touch changed nothing in it.
        m_question = m_shownQuestion = "";  // the next one may look the same
        m_askedSince = frame().realTime;
        return;
    }
    Print("touch", "there is no such button");
}

// What keeps the client where it is, when for long nothing has changed.
static std::string WhyStuck() {
    // A failure explains more than any waiting, so all workers are searched for one first.
    const auto works = StartCoWorker::Instance().GetWorkerList();
    for (const auto& [name, waitsFor, failure] : works) {
        if (!failure.empty()) return *Format("{0} failed: {1}", name, failure);
    }
    for (const auto& [name, waitsFor, failure] : works) {
        // Who waits for another worker in the list only suffers from that one's delay. If A waits
        // for B and B for "login", the answer is that B waits for "login".
        const bool isOthersFault = std::ranges::find(works, waitsFor, &StartCoWorker::WorkState::name) != works.end();
        if (!waitsFor.empty() && !isOthersFault) return *Format("{0} waits for {1}", name, waitsFor);
    }
    return *Format("{0} waits for the {1}", StageManager::GetStageName(),
                   RuntimeData::NetDataStateInfo.GotUserContentsInfo ? "start of the game" : "player's data");
}
// Complains once per standstill: m_stuck keeps the reason and stays filled until there is a
// change, the client is at home or a window asks. Clearing it lets the next standstill be told
// again. WhyStuck gives no empty text, so empty can stand for "not told".
void Terminal::ShowStuck() {
    constexpr double kPatience = 30;  // seconds
    if (m_isAtHome || IsAsking() || SecondsWithoutChange() < kPatience) return m_stuck.clear();
    if (m_stuck.empty()) Print("stuck", m_stuck = WhyStuck());
}
// Takes the smaller of the real time and the frames at 60 a second. After 40 seconds with only 600
// frames it says 10, so a slow machine is not called stuck too soon; at 120 frames a second the
// real time counts.
double Terminal::SecondsWithoutChange() const {  // on a busy machine as many as it had frames for
    return std::min(frame().realTime - m_changed.realTime, static_cast<double>(frame().number - m_changed.number) / 60);
}
bool Terminal::HasChoices() const {
    constexpr double kReadingTime = 1;                                     // what closes by itself has done so by then
    const bool isAway = !Field::FieldTaskContainer().GetMyData().empty();  // his troops, and he waits for them
    return !isAway && !m_choices.empty() && frame().realTime > m_askedSince + kReadingTime;
}
bool Terminal::IsAsking() const {
    const GUIScene* const scene = GUIScene::Instance();
    // Films and battles go on by themselves: their buttons may be left alone.
    const bool goesOn = (scene && scene->IsDisplayOpened<GUI_VideoBack>()) ||
                        (StageManager::IsCurrentStage(StageType::StageBattle) && !BattleManager::IsPauseBattle());
    // HasChoices has to come first, since front() needs a list that is not empty. A paused battle
    // does ask, as it will not go on without a touch.
    return HasChoices() && !m_choices.front().canWait && !goesOn;
}

// Keeps m_isAtHome up to date in each frame, and gives the full report when the player arrives in
// his base.
void Terminal::ShowHome() {
    const bool isOnField = StageManager::IsCurrentStage(StageType::StageField);  // he plays on there
    const bool isAtHome = (isOnField || StageManager::IsCurrentStage(StageType::StageTerritory)) &&
                          StageManager::IsInGame() && StageManager::IsUpdateState() &&
                          RuntimeData::NetDataStateInfo.GameStarted;
    // The exchange stands first so that the member is set whichever way the condition ends. It
    // returns the value of the frame before, so what follows runs only in the frame of arrival.
    // The field counts as home too, but gets no report.
    if (std::exchange(m_isAtHome, isAtHome) || !isAtHome || isOnField) return;
    // These lines use Print and not Show, so each arrival tells them in full, even if nothing
    // differs from the last one.
    Print("home", *Format("{0}, level {1}: {2}", User::UserName(), User::UserLevel(), Resources()));
    Print("base", Listed(User::BuildingContainer(), [](const BuildingObj& building) {
              return *Format("{0} {1}", building.BuildingKind(), building.BuildingLevel);
          }));
    Print("heroes", Listed(User::HeroContainer(), [](const HeroObj& hero) {
              return *Format("{0} (level {1})", hero.MyObjID.KIND(), hero.Level);
          }));
    Print("troops", Listed(User::UnitContainer(), [](const UnitObj& unit) {
              return *Format("{0} of {1} {2}", unit.Count, unit.Category(), unit.MyObjID.KIND());
          }));
    Print("missions", Listed(User::MissionContainer(), [](const MissionObj& mission) {
              return *Format("{0} ({1})", mission.KIND(), mission.State);
          }));
    const double ping = NetGame::Instance().PingChecker().PingTime();
    // Zero stands for no measurement yet and is not shown as a time.
    Print("ping", ping > 0 ? std::to_string(std::lround(ping)) + " ms" : "not measured yet");
    Print("missing", AllNotBuilt());
}

}  // namespace game
