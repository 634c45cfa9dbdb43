#include "debug/Terminal.h"

#include <algorithm>
#include <cctype>
#include <cmath>

#include "app/StageManager.h"
#include "app/StartCoWorker.h"
#include "core/EnumNames.h"
#include "core/Enums.h"
#include "core/Format.h"
#include "core/Number.h"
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

static constexpr double kPatience = 30;  // seconds until a work counts as stuck

void Terminal::Update() {
    ShowState();
    ShowProgress();
    ShowWindows();
    ShowButtons();
    ShowWorks();
    if (!m_isAtHome) ShowHome();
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
void Terminal::Press(std::string_view text) {
    const auto number = ParseNumber<std::size_t>(text);
    if (!number || *number < 1 || *number > m_buttons.size()) return Print("touch", "there is no such button");
    UIButtonBase* const button = m_buttons[*number - 1];
    if (!button || !tap(*button)) Print("touch", "something lies above it");
    m_shown["touch"].clear();  // the next question may look the same
}

void Terminal::ShowWorks() {
    std::map<std::string, Waiting, std::less<>> works;
    const auto list = StartCoWorker::ValidInstance() ? StartCoWorker::Instance().GetWorkerList()
                                                     : std::vector<StartCoWorker::WorkState>();
    const auto isWork = [&list](const std::string& what) {
        return std::ranges::any_of(list, [&](const auto& work) { return work.name == what; });
    };
    m_stuck.clear();
    for (const auto& [name, waitsFor, failure] : list) {
        if (!failure.empty()) {
            m_stuck = *Format("{0} failed: {1}", name, failure);
            Show("stuck", m_stuck);
            continue;
        }
        if (waitsFor.empty() || isWork(waitsFor)) continue;  // the other one is to blame
        const auto before = m_works.find(name);
        const bool isNew = before == m_works.end() || before->second.what != waitsFor;
        const double since = isNew ? frame().realTime : before->second.since;
        works.emplace(name, Waiting{waitsFor, since});
        if (frame().realTime < since + kPatience) continue;
        m_stuck = *Format("{0} waits for {1}", name, waitsFor);
        Show("stuck", m_stuck);
    }
    m_works = std::move(works);
}
bool Terminal::IsAsking() const {
    constexpr double kReadingTime = 1;  // what closes by itself has done so by then
    return !m_buttons.empty() && frame().realTime > m_askedSince + kReadingTime;
}

void Terminal::ShowHome() {
    m_isAtHome = StageManager::IsCurrentStage(StageType::StageTerritory) && StageManager::IsInGame() &&
                 StageManager::IsUpdateState() && RuntimeData::NetDataStateInfo.GameStarted;
    if (!m_isAtHome) return;
    std::string resources;
    for (const auto& resource :
         User::ResourcePointContainer().FindAll([](const auto& each) { return each.Count > 0; })) {
        resources += *Format("{0}{1} {2}", resources.empty() ? "" : ", ", resource->Kind(), resource->Count);
    }
    Print("home", *Format("{0}, level {1}: {2}", User::UserName(), User::UserLevel(), resources));
    Print("ping", std::to_string(std::lround(NetGame::Instance().PingChecker().PingTime())) + " ms");
    Print("missing", AllNotBuilt());
}

}  // namespace game
