/*
 * Compares the client's state with what the previous calls of Update found, and prints a line
 * where more than digits has changed. Most subjects go through Show, which keeps their last text
 * in `m_shown`; windows have two maps of their own, since they are told only once their texts have
 * settled. Both ways also call NoteChange, even while nothing is printed, and SecondsSinceLast
 * counts from there.
 */
#include "terminal/ClientChanges.h"

#include <algorithm>
#include <cctype>
#include <cmath>

#include "app/StageManager.h"
#include "app/StartCoWorker.h"
#include "core/EnumNames.h"
#include "core/Enums.h"
#include "core/text/Format.h"
#include "engine/Assets.h"
#include "engine/Audio.h"
#include "engine/Device.h"
#include "engine/Rest.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/loading/NetGameDataLoader.h"
#include "model/player/ResourcePointContainer.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "platform/patch/Launcher.h"
#include "terminal/Screen.h"
#include "terminal/words/PlainWords.h"
#include "ui/controls/CustomTypewriterEffect.h"
#include "ui/system/GUIScene.h"
#include "ui/title/GUI_TitleScreen.h"
#include "world/IWorldObjUI.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleManager.h"
#include "world/camera/CamComponent.h"
#include "world/camera/GameCameraController.h"
#include "world/effects/EffectEntity.h"
#include "world/field/FieldTaskViews.h"
#include "world/sound/SoundManager.h"

namespace game {

void ClientChanges::Update() {
    ShowState();
    ShowPlaying();
    ShowProgress();
    ShowWindows();
}
// Takes the shorter of two spans: the real time, and the frames since then at 60 a second plus the
// seconds rested in between. If 10 seconds pass with only 120 frames and no rest, the result is 2,
// so a slow machine doesn't look like a stuck client.
double ClientChanges::SecondsSinceLast() const {  // on a busy machine no more than there were frames for
    const double forFrames = static_cast<double>(frame().number - m_last.number) / 60;
    return std::min(frame().realTime - m_last.realTime, forFrames + restedSeconds - m_restedBefore);
}

void ClientChanges::NoteChange() {
    m_last = frame();
    m_restedBefore = restedSeconds;
}

void ClientChanges::Print(std::string_view about, const std::string& text) {
    std::string line(about);
    // Pads the subject to nine columns so that the texts line up, but leaves at least one space:
    // "stage" gets four, a subject of nine letters gets one.
    line.resize(std::max<std::size_t>(line.size() + 1, 9), ' ');
    m_print(line + OneLine(text));
}
static std::string WithoutNumbers(std::string text) {
    // isdigit is undefined for negative values, which bytes of UTF-8 letters have where char is
    // signed; hence the unsigned parameter.
    std::erase_if(text, [](unsigned char letter) { return std::isdigit(letter); });
    return text;
}
// A new subject starts out empty, so its first text is a change. If "health 90 % : 75 %" becomes
// "health 80 % : 75 %", the clock starts anew but nothing is printed, as only digits differ. The
// text is stored even while `areTold` is false, so that turning it on doesn't bring up old news.
void ClientChanges::Show(std::string_view about, const std::string& text, std::string_view part) {
    std::string& shown = m_shown[std::string(about).append(part)];
    if (shown != text) NoteChange();
    if (areTold && WithoutNumbers(shown) != WithoutNumbers(text)) Print(about, text);
    shown = text;
}

static std::string Percent(double part) {
    return std::to_string(std::lround(part * 100)) + " %";
}
void ClientChanges::ShowBattle() {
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

void ClientChanges::ShowState() {
    Show("stage", *Format("{0} ({1})", StageManager::GetStageName(), activeScene()));
    const NetGame& session = NetGame::Instance();
    Show("server", session.IsOpen() ? "connected" : session.IsConnecting() ? "connecting" : "not connected");
    if (RuntimeData::AuthServerLogined) Show("login", RuntimeData::GameServerLogined ? "in the game" : "accepted");
    if (const CamComponent* const view = GameCameraController::CurCamComponet()) Show("view", view->classInfo().name);
    if (const BGMSound music = SoundManager::PlayingBGM(); music.isUsed) Show("music", music.m_bgmSoundName);
    if (!BattleContainer::Instance().GetAllUnits().empty()) ShowBattle();
    if (!NetGameDataLoader::ValidInstance()) return;
    for (const auto group : EnumValues<eLoaderGroup_ENUM>()) {
        if (group <= eLoaderGroup_ENUM::__NOOP || group >= eLoaderGroup_ENUM::__FINISHED) continue;
        // The group's name is also part of the key; with one key for all, the loaded groups would
        // replace each other and print again in each frame.
        if (NetGameDataLoader::Instance().IsLoaded(group)) Show("data", EnumText(group), EnumText(group));
    }
    if (StageManager::IsInGame()) ShowMarches();
}

static std::string Resources() {
    std::string all;
    for (const auto& [id, resource] : User::ResourcePointContainer().Repository()) {
        if (resource->Count <= 0) continue;
        all += *Format("{0}{1} {2}", all.empty() ? "" : ", ", resource->Kind(), resource->Count);
    }
    return all;
}
void ClientChanges::ShowMarches() {
    const auto marches = Field::FieldTaskContainer().GetMyData();
    // The exchange stands first so that `m_isAway` is kept up even while nothing is told. The line
    // is due only when the last march is gone: with two out and one back, the list isn't empty
    // yet.
    if (std::exchange(m_isAway, !marches.empty()) && marches.empty() && areTold)
        Print("spoils", "he now has " + Resources());
    for (const auto& march : marches) {
        const IWorldObjUI* const view = FieldTaskViews::Find(march->MyObjID);
        const Vec3 at = view ? view->MovingPlace() : march->CalcProgressPos();
        Show("march", *Format("{0} ({1}, {2})", march->FieldTaskState, std::lround(at.x), std::lround(at.z)),
             march->MyObjID.ToString());
    }
}

// Prints each effect and sound once, as it begins.
void ClientChanges::ShowPlaying() {
    // While this is off nothing is remembered, so turning it on also prints what is already
    // playing. `areTold` has no say here, and effects and sounds don't count as changes for
    // SecondsSinceLast.
    if (!arePlayingTold) return;
    std::erase_if(m_playing, [](const auto& known) { return !known; });
    const auto tell = [this](std::string_view about, Component& playing) {
        if (std::ranges::any_of(m_playing, [&](const auto& known) { return known.get() == &playing; })) return;
        m_playing.emplace_back(playing);
        Print(about, playing.object().name);
    };
    for (const SceneObject* const root : rootObjects()) {
        for (EffectEntity* const effect : root->getAll<EffectEntity>()) tell("effect", *effect);
        for (AudioSource* const source : root->getAll<AudioSource>()) {
            if (source->isPlaying()) tell("sound", *source);
        }
    }
}

void ClientChanges::ShowProgress() {
    const GUIScene* const scene = GUIScene::Instance();
    const auto* const title = scene ? scene->GetDisplay<GUI_TitleScreen>() : nullptr;
    if (!title || !title->IsOpened() || title->LastLog().empty()) return;
    const auto category = std::to_string(static_cast<int>(title->Category()));  // several tasks report in turns
    Show("title", *Format("{0}, {1} of all", title->LastLog(), Percent(title->GetProgressTotal())), category);
    if (!StartCoWorker::IsWorking(StartCoWorker::eWork_Type::RscPatch)) return;
    const auto& status = QPatch::Launcher::Instance().progress.status;
    if (!status.taskStatus.empty()) {
        // Percent takes a fraction, so the launcher's value is divided first: 45 becomes 0.45 and
        // is shown as "45 %".
        Show("patch", *Format("{0} ({1} of {2}, {3})", status.taskStatus, status.totalTaskProcessedCount,
                              status.totalTaskCount, Percent(status.totalProcessedPercent / 100)));
    }
}

// All texts that a player can read in the window, except those that are still being typed out.
static std::string TextsOf(const GUIDisplayBase& window) {
    std::string texts;
    for (const Label* const label : window.object().getAll<Label>()) {
        const auto* const typing = label->object().get<CustomTypewriterEffect>();
        // A text that grows letter by letter would keep the window changing, and ShowWindows would
        // hold back its lines until the text was complete.
        if (typing && typing->IsActive()) continue;
        const std::string text = label->shownText();
        if (label->isVisible() && !text.empty()) texts.append(texts.empty() ? "" : " | ").append(text);
    }
    return texts;
}
static std::map<int, std::string> ReadWindows() {  // by number; the phone's alerts have negative ones
    std::map<int, std::string> open;
    for (const Alert& alert : device().alerts) {
        // The alerts come before the windows, while the map's size is still their count: the first
        // gets -1, the second -2.
        open[-static_cast<int>(open.size()) - 1] = "the phone: " + alert.title + " | " + alert.message;
    }
    for (const GUIDisplayBase* const window : OpenWindows()) {
        const std::string texts = dynamic_cast<const GUI_TitleScreen*>(window) ? "" : TextsOf(*window);
        open[window->InstanceID()] = window->classInfo().name + (texts.empty() ? "" : ": ") + texts;
    }
    return open;
}
// `m_windows` holds what the previous call read, `m_shownWindows` what was last settled. The two
// are compared only when two calls in a row read the same, so one window that changes in each
// frame holds back the lines of the others, too.
void ClientChanges::ShowWindows() {
    const auto open = ReadWindows();
    if (std::exchange(m_windows, open) != open) {  // a new window may need a frame to get its texts
        NoteChange();
        return;
    }
    std::erase_if(m_shownWindows, [&](const auto& shown) {
        if (open.contains(shown.first)) return false;
        if (areTold) Print("closed", shown.second);
        return true;
    });
    for (const auto& [number, window] : open) {
        std::string& shown = m_shownWindows[number];
        if (areTold && WithoutNumbers(shown) != WithoutNumbers(window)) Print("window", window);
        shown = window;
    }
}

}  // namespace game
