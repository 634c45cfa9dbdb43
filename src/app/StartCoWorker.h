// The works that bring the client from the bare program to the home base. They run side by side; each waits for those
// that it needs, which kWorks in the .cpp lists, does its part and takes itself off the list. One that fails stays on
// it, so nothing that needs it goes on, and the player is asked to start again; so he is when nothing moves for long.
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
        // Marks without a routine: whoever does the work sets and removes them.
        EventTerritory,
        EventCorvaneUI,
        EventBackgroundCorvaneLogin,
    };

    void RunParallelWorks();  // at the start and after each reboot
    bool IsInitialized() const { return m_isInitialized; }

    static void AddCoWork(eWork_Type mark);
    static void RemoveCoWork(eWork_Type work);  // its routine may go on
    static bool IsWorking(eWork_Type work);
    static int GetWorkerCount();

    // A step that says how fast the player's phone is, too.
    static void SendFunnelLog(std::int64_t logID, bool isSkip = false);

    struct WorkState {
        std::string_view name;
        std::string waitsFor = {};  // as one would tell the player; empty while it is busy
        std::string failure = {};   // why it never ends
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

    // StartWorks.cpp: what is there before any server is asked.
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
    // DataWorks.cpp: patch, tables, the home base, and the film for who is new.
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
    Routine After(Work work);  // a frame, and then the works that it needs
    void Note(Work work, std::string waitsFor);
    Routine WaitUntil(Work work, std::string what, std::function<bool()> ready);
    void ReportInitial(std::string_view log);  // one of five steps

    std::map<Work, WorkState> m_works;
    bool m_isInitialized = false;
    bool m_patched = false;  // the last patch brought something
    float m_initialProgress = 0;
};

}  // namespace game
