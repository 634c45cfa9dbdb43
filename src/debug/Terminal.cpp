#include "debug/Terminal.h"

#include <algorithm>
#include <cctype>
#include <cmath>

#include "app/StageManager.h"
#include "app/StartCoWorker.h"
#include "core/EnumNames.h"
#include "core/Enums.h"
#include "core/Format.h"
#include "engine/Assets.h"
#include "engine/Frame.h"
#include "events/ClientEvents.h"
#include "model/NetGameDataLoader.h"
#include "model/ResourcePointContainer.h"
#include "model/User.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "pending/NotBuilt.h"
#include "platform/patch/Launcher.h"
#include "ui/GUIScene.h"
#include "ui/title/GUI_TitleScreen.h"

namespace game {

void Terminal::Update() {
    ShowState();
    ShowProgress();
    ShowWindows();
    ShowButtons();
    ShowHome();
    ShowStuck();
}

void Terminal::Print(std::string_view about, const std::string& text) {
    std::string line(about);
    line.resize(std::max<std::size_t>(line.size() + 1, 9), ' ');
    m_print(line + text);
}
static std::string WithoutNumbers(std::string text) {
    std::erase_if(text, [](unsigned char letter) { return std::isdigit(letter); });
    return text;
}
void Terminal::Show(std::string_view about, const std::string& text) {
    std::string& shown = m_shown[std::string(about)];
    if (shown != text) m_changedAt = frame().realTime;
    if (WithoutNumbers(shown) != WithoutNumbers(text)) Print(about, text);
    shown = text;
}

void Terminal::ShowState() {
    Show("stage", *Format("{0} ({1})", StageManager::GetStageName(), activeScene()));
    const NetGame& session = NetGame::Instance();
    Show("server", session.IsOpen() ? "connected" : session.IsConnecting() ? "connecting" : "not connected");
    if (RuntimeData::AuthServerLogined) Show("login", RuntimeData::GameServerLogined ? "in the game" : "accepted");
    if (!NetGameDataLoader::ValidInstance()) return;
    for (const auto group : EnumValues<eLoaderGroup_ENUM>()) {
        if (group <= eLoaderGroup_ENUM::__NOOP || group >= eLoaderGroup_ENUM::__FINISHED) continue;
        if (NetGameDataLoader::Instance().IsLoaded(group)) Show("data " + EnumText(group), "loaded");
    }
}

static std::string Percent(double part) {
    return std::to_string(std::lround(part * 100)) + " %";
}
void Terminal::ShowProgress() {
    const GUIScene* const scene = GUIScene::Instance();
    const auto* const title = scene ? scene->GetDisplay<GUI_TitleScreen>() : nullptr;
    if (!title || !title->IsOpened() || title->LastLog().empty()) return;
    Show("title", *Format("{0}, {1} of all", title->LastLog(), Percent(title->GetProgressTotal())));
    if (!StartCoWorker::IsWorking(StartCoWorker::eWork_Type::RscPatch)) return;
    const auto& status = QPatch::Launcher::Instance().progress.status;
    if (status.totalTaskCount > 0) {
        Show("patch", *Format("{0} ({1} of {2}, {3})", status.taskStatus, status.totalTaskProcessedCount,
                              status.totalTaskCount, Percent(status.totalProcessedPercent / 100)));
    }
}

// All that a player could read there.
static std::string TextsOf(const GUIDisplayBase& window) {
    std::string texts;
    for (const Label* const label : window.object().getAll<Label>()) {
        const std::string text = label->shownText();
        if (label->isVisible() && !text.empty()) texts.append(texts.empty() ? "" : " | ").append(text);
    }
    return texts;
}
void Terminal::ShowWindows() {
    std::map<int, std::string> open;
    if (const GUIScene* const scene = GUIScene::Instance()) {
        for (const GUIDisplayBase* const window : scene->Displays()) {
            if (!window->IsOpened()) continue;
            const std::string texts = dynamic_cast<const GUI_TitleScreen*>(window) ? "" : TextsOf(*window);
            open[window->InstanceID()] = window->classInfo().name + (texts.empty() ? "" : ": ") + texts;
        }
    }
    for (const auto& [number, window] : m_windows) {
        if (!open.contains(number)) Print("closed", window.substr(0, window.find(':')));
    }
    for (const auto& [number, window] : open) {
        if (WithoutNumbers(m_windows[number]) != WithoutNumbers(window)) Print("window", window);
    }
    if (open != m_windows) m_changedAt = frame().realTime;
    m_windows = std::move(open);
}

static std::vector<Ref<UIButtonBase>> ButtonsOfTopmost() {
    std::vector<GUIDisplayBase*> windows;
    if (const GUIScene* const scene = GUIScene::Instance()) windows = scene->Displays();
    std::erase_if(windows, [](const GUIDisplayBase* window) { return !window->IsOpened(); });
    std::ranges::sort(windows, std::greater(), &GUIDisplayBase::CurrentDisplayPanelDepth);
    for (const GUIDisplayBase* const window : windows) {
        std::vector<Ref<UIButtonBase>> buttons;
        for (UIButtonBase* const button : window->object().getAll<UIButtonBase>()) {
            if (button->isEnabled()) buttons.emplace_back(button);
        }
        if (!buttons.empty()) return buttons;
    }
    return {};
}
static std::string NameOf(const UIButtonBase& button) {
    for (const Label* const label : button.object().getAll<Label>()) {
        if (const std::string text = label->shownText(); !text.empty()) return text;
    }
    return button.object().name;
}
void Terminal::ShowButtons() {
    auto buttons = ButtonsOfTopmost();
    std::string names;
    for (std::size_t i = 0; i < buttons.size(); ++i) {
        names += *Format("{0}[{1}] {2}", i ? "  " : "", i + 1, NameOf(*buttons[i]));
    }
    if (std::exchange(m_shown["touch"], names) != names) {
        if (!names.empty()) Print("touch", names);
        m_askedSince = frame().realTime;
    }
    m_buttons = std::move(buttons);
}
void Terminal::Press(std::string_view wanted) {
    UIButtonBase* pressed = nullptr;
    for (std::size_t i = 0; i < m_buttons.size(); ++i) {
        UIButtonBase* const button = m_buttons[i];
        if (button && (wanted == std::to_string(i + 1) || wanted == NameOf(*button))) pressed = button;
    }
    if (!pressed) return Print("touch", "there is no such button");
    if (!tap(*pressed)) Print("touch", "something lies above it");
    m_shown["touch"].clear();  // the next question may look the same
}

// What keeps the client where it is, when for long nothing has changed.
static std::string WhyStuck() {
    const auto works = StartCoWorker::Instance().GetWorkerList();
    for (const auto& [name, waitsFor, failure] : works) {
        if (!failure.empty()) return *Format("{0} failed: {1}", name, failure);
    }
    for (const auto& [name, waitsFor, failure] : works) {
        const bool isOthersFault = std::ranges::find(works, waitsFor, &StartCoWorker::WorkState::name) != works.end();
        if (!waitsFor.empty() && !isOthersFault) return *Format("{0} waits for {1}", name, waitsFor);
    }
    return *Format("{0} waits for the {1}", StageManager::GetStageName(),
                   RuntimeData::NetDataStateInfo.GotUserContentsInfo ? "start of the game" : "player's data");
}
void Terminal::ShowStuck() {
    constexpr double kPatience = 30;  // seconds
    if (m_isAtHome || IsAsking() || SecondsWithoutChange() < kPatience) return m_stuck.clear();
    if (m_stuck.empty()) Print("stuck", m_stuck = WhyStuck());
}
double Terminal::SecondsWithoutChange() const {
    return frame().realTime - m_changedAt;
}
bool Terminal::IsAsking() const {
    constexpr double kReadingTime = 1;  // what closes by itself has done so by then
    return !m_buttons.empty() && frame().realTime > m_askedSince + kReadingTime;
}

void Terminal::ShowHome() {
    const bool isAtHome = StageManager::IsCurrentStage(StageType::StageTerritory) && StageManager::IsInGame() &&
                          StageManager::IsUpdateState() && RuntimeData::NetDataStateInfo.GameStarted;
    if (std::exchange(m_isAtHome, isAtHome) || !isAtHome) return;
    std::string resources;
    for (const auto& resource :
         User::ResourcePointContainer().FindAll([](const auto& each) { return each.Count > 0; })) {
        resources += *Format("{0}{1} {2}", resources.empty() ? "" : ", ", resource->Kind(), resource->Count);
    }
    Print("home", *Format("{0}, level {1}: {2}", User::UserName(), User::UserLevel(), resources));
    const double ping = NetGame::Instance().PingChecker().PingTime();
    Print("ping", ping > 0 ? std::to_string(std::lround(ping)) + " ms" : "not measured yet");
    Print("missing", AllNotBuilt());
}

}  // namespace game
