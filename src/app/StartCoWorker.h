// Starts the client with works that lead from the bare program to the home base. They run side by side. Each waits for
// the works that it needs (see kWorks in the .cpp), does its part and leaves the list. A work that fails stays on the
// list, so the works that need it don't go on, and the player is asked to start again. He is also asked when nothing
// moves for long.
//     if (StartCoWorker::IsWorking(StartCoWorker::eWork_Type::RscLoadQDT)) co_return;
#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/TMonoSingleton.h"

namespace game {

class StartCoWorker final : public TMonoSingleton<StartCoWorker> {
public:
    enum class eWork_Type {
        Static1stInitialize,
        StaticManagerInitialize,
        SystemWaitInitGUI,
        SystemIntializeOthers,
        NetTargetServer,
        NetCorvaneService,
        NetConnectAuth,
        NetGameServer,
        CheckExistUserWithVXID,
        IntroPlay,
        RscPreload,
        RscPatch,
        RscLoadQDT,
        RscPostLoadQDT,
        RscTerritory,
        // Marks without a routine: the code that does the work sets and removes them.
        EventTerritory,
        EventCorvaneUI,
        EventBackgroundCorvaneLogin,
    };

    void RunParallelWorks();  // at the start and after each reboot
    bool IsInitialized() const { return m_isInitialized; }

    static void AddCoWork(eWork_Type mark);
    static void RemoveCoWork(eWork_Type work);  // the work's routine may go on
    static bool IsWorking(eWork_Type work);

    // Logs a step of the start together with the phone's settings and speed.
    static void SendFunnelLog(std::int64_t logID, bool isSkip = false);

    struct WorkState {
        std::string_view name;
        std::string waitsFor = {};  // in plain words; empty while the work is busy
        std::string failure = {};   // why the work never ends; empty: it hasn't failed
    };
    std::vector<WorkState> GetWorkerList() const;

private:
    using Work = eWork_Type;
    struct WorkFacts {
        std::string_view name;
        Routine (StartCoWorker::*routine)();  // null for a mark
        std::vector<Work> after;
    };
    static const WorkFacts kWorks[];
    static const WorkFacts& FactsOf(Work work);

    // StartWorks.cpp: the works that need no server.
    Routine Static1stInitialize();
    Routine StaticManagerInitialize();
    Routine SystemWaitInitGUI();
    Routine SystemIntializeOthers();
    Routine RscPreload();
    Routine static_init_assetbundle();
    Routine static_init_language();
    Routine static_init_display();
    // ServerWorks.cpp: from the server record to the login.
    Routine NetTargetServer();
    Routine NetCorvaneService();
    Routine CheckExistUserWithVXID();
    Routine NetConnectAuth();
    Routine NetGameServer();
    Routine net_check_charactor_and_intro();
    // DataWorks.cpp: patch, tables, the home base, and the film for new players.
    Routine RscPatch();
    Routine Patch(bool& isDone);
    Routine RscLoadQDT();
    Routine RscPostLoadQDT();
    Routine RscTerritory();
    Routine IntroPlay();

    void Start(Work work);
    Routine Guarded(Work work, Routine routine);
    Routine Watch();
    std::string Standing() const;
    Routine After(Work work);  // waits for a frame, and then for the works that `work` needs
    void Note(Work work, std::string waitsFor);
    Routine WaitUntil(Work work, std::string what, std::function<bool()> ready);
    void ReportInitial(std::string_view log);  // advances the bar by one of five steps

    std::map<Work, WorkState> m_works;
    bool m_isInitialized = false;
    bool m_patched = false;  // the last patch had new data
    float m_initialProgress = 0;
};

}  // namespace game
