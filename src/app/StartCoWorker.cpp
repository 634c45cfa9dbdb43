/*
 * Runs the start as a set of works in m_works, where being on the list means not being done. Start
 * enters a work and runs its routine under Guarded, and After holds the routine back until the
 * works it needs have left. The routine then removes itself, which lets others go on. Notes and
 * failures are kept in the entries, and from them Watch sees whether the start still moves. The
 * login's marks share the list, so IsWorking answers for them as well.
 */
#include "app/StartCoWorker.h"

#include <algorithm>

#include "app/StageManager.h"
#include "core/QDebug.h"
#include "core/jobs/SingleJobManager.h"
#include "data/shown/LocalizedText.h"
#include "engine/Device.h"
#include "engine/Frame.h"
#include "events/ClientEvents.h"
#include "platform/login/LoginMarks.h"
#include "platform/login/NetAuthLoginJob.h"
#include "platform/patch/Launcher.h"
#include "ui/messages/MessageBox.h"
#include "ui/system/GUIScene.h"
#include "ui/system/PopupDisplay.h"
#include "ui/title/GUI_TitleAnotherAccount.h"
#include "ui/title/GUI_TitleScreen.h"

namespace game {

// The rows must stand in the order of eWork_Type, because FactsOf uses the value as an index:
// RscPreload has the value 10 and is row 10, counted from 0. The last column holds the direct
// needs. They must not form a circle, or its works would wait for each other without end. Rows
// with a null routine must not be passed to Start.
const StartCoWorker::WorkFacts StartCoWorker::kWorks[] = {
    {"Static1stInitialize", &StartCoWorker::Static1stInitialize, {}},
    {"StaticManagerInitialize", &StartCoWorker::StaticManagerInitialize, {Work::SystemWaitInitGUI}},
    {"SystemWaitInitGUI", &StartCoWorker::SystemWaitInitGUI, {Work::Static1stInitialize}},
    {"SystemIntializeOthers", &StartCoWorker::SystemIntializeOthers, {Work::SystemWaitInitGUI}},
    {"NetTargetServer", &StartCoWorker::NetTargetServer, {Work::SystemWaitInitGUI}},
    {"NetCorvaneService", &StartCoWorker::NetCorvaneService, {Work::NetTargetServer}},
    {"NetConnectAuth", &StartCoWorker::NetConnectAuth, {Work::CheckExistUserWithVXID}},
    {"NetGameServer", &StartCoWorker::NetGameServer, {Work::NetConnectAuth, Work::RscLoadQDT}},
    {"CheckExistUserWithVXID", &StartCoWorker::CheckExistUserWithVXID, {Work::NetCorvaneService}},
    {"IntroPlay",
     &StartCoWorker::IntroPlay,
     {Work::SystemWaitInitGUI, Work::NetGameServer, Work::RscTerritory, Work::RscLoadQDT}},
    {"RscPreload", &StartCoWorker::RscPreload, {Work::StaticManagerInitialize}},
    {"RscPatch",
     &StartCoWorker::RscPatch,
     {Work::SystemWaitInitGUI, Work::NetTargetServer, Work::CheckExistUserWithVXID}},
    {"RscLoadQDT", &StartCoWorker::RscLoadQDT, {Work::RscPreload, Work::RscPatch}},
    {"RscPostLoadQDT", &StartCoWorker::RscPostLoadQDT, {Work::RscLoadQDT}},
    {"RscTerritory", &StartCoWorker::RscTerritory, {Work::RscPostLoadQDT}},
    {"EventTerritory", nullptr, {}},
    {"EventCorvaneUI", nullptr, {}},
    {"EventBackgroundCorvaneLogin", nullptr, {}},
};
const StartCoWorker::WorkFacts& StartCoWorker::FactsOf(Work work) {
    return kWorks[static_cast<std::size_t>(work)];
}

void StartCoWorker::RunParallelWorks() {
    // The old list is kept because it shows which one-time works hadn't finished. Failed ones are
    // still on it too.
    const auto unfinished = std::exchange(m_works, {});
    stopRoutines();
    StageManager::ChangeStage(StageType::StageStart);
    // True in the first call only, since exchange returns the old value. Later, a reboot during
    // StaticManagerInitialize repeats that work but not Static1stInitialize, which had left the
    // list by then.
    const bool isFirst = !std::exchange(m_isInitialized, true);
    for (const Work once : {Work::Static1stInitialize, Work::StaticManagerInitialize}) {
        if (isFirst || unfinished.contains(once)) Start(once);  // a reboot may have cut them off
    }
    for (const Work work :
         {Work::SystemWaitInitGUI, Work::SystemIntializeOthers, Work::NetTargetServer, Work::NetCorvaneService,
          Work::CheckExistUserWithVXID, Work::NetConnectAuth, Work::NetGameServer, Work::RscPreload, Work::RscPatch,
          Work::RscLoadQDT, Work::RscPostLoadQDT, Work::RscTerritory, Work::IntroPlay}) {
        Start(work);
    }
    run(Watch());
}
void StartCoWorker::Start(Work work) {
    // The entry must exist before the routine runs, or its first Note would find nothing to write
    // to.
    AddCoWork(work);
    run(Guarded(work, (this->*FactsOf(work).routine)()));
}

void StartCoWorker::AddCoWork(Work mark) {
    // A work that is already listed keeps its entry, with its note and failure.
    Instance().m_works.try_emplace(mark, WorkState{.name = FactsOf(mark).name});
}
void StartCoWorker::RemoveCoWork(Work work) {
    if (ValidInstance()) Instance().m_works.erase(work);
}
bool StartCoWorker::IsWorking(Work work) {
    // Without an instance nothing counts as working, so a caller may ask at any time.
    return ValidInstance() && Instance().m_works.contains(work);
}

static StartCoWorker::eWork_Type WorkOf(LoginMark mark) {
    using enum StartCoWorker::eWork_Type;
    // Marks other than PublisherWindow count as background login.
    return mark == LoginMark::PublisherWindow ? EventCorvaneUI : EventBackgroundCorvaneLogin;
}
// Since the marks are kept among the works, IsPlayersTurn can notice an open publisher window.
void LoginMarks::Set(LoginMark mark) {
    StartCoWorker::AddCoWork(WorkOf(mark));
}
void LoginMarks::Remove(LoginMark mark) {
    StartCoWorker::RemoveCoWork(WorkOf(mark));
}
bool LoginMarks::IsSet(LoginMark mark) {
    return StartCoWorker::IsWorking(WorkOf(mark));
}

std::vector<StartCoWorker::WorkState> StartCoWorker::GetWorkerList() const {
    std::vector<WorkState> list;
    // The copies come in the order of eWork_Type, because the map is sorted by its key.
    for (const auto& [work, state] : m_works) list.push_back(state);
    return list;
}

// A failed work stays on the list and says why.
Routine StartCoWorker::Guarded(Work work, Routine routine) {
    std::string why;
    try {
        co_await routine;
        // A normal end doesn't take the work off the list. The routine does that itself, and if it
        // returns without doing so, the works that need it keep waiting.
        co_return;
    } catch (const std::exception& failure) {
        why = failure.what();
    } catch (...) {
        why = "no reason given";
    }
    QDebug::LogError("The work {0} failed: {1}", FactsOf(work).name, why);
    // A routine may go on after its work has left the list. A failure from then on is only logged.
    if (const auto failed = m_works.find(work); failed != m_works.end()) failed->second.failure = why;
}

// Describes how far the start has come. The text changes with every step.
std::string StartCoWorker::Standing() const {
    // Needs the scene and an open title. Watch makes sure of both before it calls.
    const auto* const title = GUIScene::Instance()->GetDisplay<GUI_TitleScreen>();
    std::string standing = std::to_string(title->GetProgressTotal()) + title->LastLog();
    for (const auto& [work, state] : m_works) standing.append(state.name).append(state.waitsFor);
    return standing;
}
static bool IsPlayersTurn() {
    const auto isOpen = [](const PopupDisplay& popup) { return popup.IsOpened(); };
    return MessageBox::Count() > 0 || !device().alerts.empty() ||
           StartCoWorker::IsWorking(StartCoWorker::eWork_Type::EventCorvaneUI) ||
           GUIScene::Instance()->IsDisplayOpened<GUI_TitleAnotherAccount>() ||
           !GUIScene::Instance()->FindAllDisplays<PopupDisplay>(isOpen).empty();
}
// Offers a restart when the start doesn't move on, so that the player isn't stuck at the title if phone, platform or
// server fail to answer.
Routine StartCoWorker::Watch() {
    constexpr double kPatience = 60;
    std::string before;
    int box = MessageBoxDefine::OBJID_ERROR;
    for (double since = frame().realTime;; co_await realSeconds(1)) {
        const GUIScene* const scene = GUIScene::Instance();
        const bool isAtTitle = scene && scene->IsDisplayOpened<GUI_TitleScreen>();
        std::string now = isAtTitle ? Standing() : "";
        // The exchange returns the old text and stores the new one, to which the right side
        // refers, so old and new are compared. Afterwards `before` holds the current text, which
        // the log below uses.
        const bool moves = std::exchange(before, std::move(now)) != before;
        // If the start moves again, the restart box is out of date and is taken away.
        if (moves) MessageBox::Remove(std::exchange(box, MessageBoxDefine::OBJID_ERROR));
        // A login and a patch give up by themselves, so they may take their time.
        const bool isBusy = moves || !isAtTitle || SingleJobManager::Instance().HasJob<NetAuthLoginJob>() ||
                            QPatch::Launcher::Instance().IsRunning();
        // isBusy is true away from the title, so IsPlayersTurn, which needs the scene, isn't
        // called then. The same order protects the check below.
        if (isBusy || IsPlayersTurn()) since = frame().realTime;
        const bool hasFailed =
            std::ranges::any_of(m_works, [](const auto& work) { return !work.second.failure.empty(); });
        // A failed work brings up the box without the wait of 60 seconds. An open message box
        // counts as the player's turn, so no second one is put on top of it.
        if (!isAtTitle || IsPlayersTurn() || (!hasFailed && frame().realTime < since + kPatience)) continue;
        QDebug::LogError("The start stands still: {0}", before);
        box = MessageBox::ShowRestartNotify(
            Util::Text(hasFailed ? "ERROR_SYSTEM_COMMON" : "ERROR_SYSTEM_NETWORK_CONNECTION"));
    }
}

Routine StartCoWorker::After(Work work) {
    // The needs are tested only after a frame has passed, because a work can be started before the
    // works it needs are listed. StaticManagerInitialize is started before SystemWaitInitGUI, for
    // example, and would otherwise find nothing to wait for.
    do {
        for (const Work other : FactsOf(work).after) {
            if (IsWorking(other)) {
                Note(work, std::string(FactsOf(other).name));
                // One name is enough: the first need in the row that is still working.
                break;
            }
        }
        co_await nextFrame();
    } while (std::ranges::any_of(FactsOf(work).after, &StartCoWorker::IsWorking));
    Note(work, "");
}
void StartCoWorker::Note(Work work, std::string waitsFor) {
    const auto found = m_works.find(work);
    // A work that has left the list has no entry, and its note is dropped.
    if (found != m_works.end()) found->second.waitsFor = std::move(waitsFor);
}
Routine StartCoWorker::WaitUntil(Work work, std::string what, std::function<bool()> ready) {
    // If the condition already holds, the routine goes on without losing a frame.
    Note(work, std::move(what));
    while (!ready()) co_await nextFrame();
    Note(work, "");
}

void StartCoWorker::ReportInitial(std::string_view log) {
    // The limit matters after a reboot: the works that run again report again, and the bar then
    // stays at 1.
    m_initialProgress = std::min(m_initialProgress + 0.2f, 1.0f);
    GUI_TitleScreen::SetProgress(eLoadingCategory::INITIAL, m_initialProgress, log);
}

}  // namespace game
