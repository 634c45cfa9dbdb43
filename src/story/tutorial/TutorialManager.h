// Plays the tutorials: forced ones, which every new player goes through in the server's order, and free ones, which a
// feature starts.
//     TutorialManager::PlayFreeTutorial(kind, {.blocksJobs = true});
//     co_await until([kind] { return !TutorialManager::IsPlaying(); });
#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/TMonoSingleton.h"
#include "engine/Callable.h"
#include "net/ePACKET_ID.h"

namespace engine {
class Cutscene;
}

namespace game {
namespace proto {
struct GS_TUTORIAL_UPDATE_ACK;
}
struct IPACKET_ERROR;

struct FreeTutorial {
    bool blocksJobs = false;              // no follow-up job runs during the tutorial
    bool endsWithConnection = false;      // stops after a lost connection: what it shows may be over by then
    std::function<bool()> isWanted = {};  // asked in each frame; the tutorial stops once it returns false
    engine::Callable<void()> onEnd = {};  // the server has counted the tutorial
};

class TutorialManager final : public TMonoSingleton<TutorialManager> {
public:
    static bool IsPlaying() { return CurKind() > 0; }
    static std::int64_t CurKind();  // 0: none plays
    static bool IsForcedTutorial();
    // Whether a completed tutorial is still to be counted by the server.
    static bool IsReporting() { return ValidInstance() && Instance().m_reported != 0; }

    static void Init();      // continues the forced tutorials
    static void AskAgain();  // repeats what the server hadn't answered when the connection was lost
    static void Reset();     // when the player leaves
    static bool PlayFreeTutorial(std::int64_t kind, FreeTutorial wish = {});  // false: it didn't begin
    static bool StopFreeTutorial(std::int64_t kind);

    // For tutorial steps and battles.
    static bool CheckCompleteRequirement();  // false: the current forced tutorial begins again
    static void EnterToTutorialForceBattle(EnumCategory battle, std::uint64_t kind);
    static void ForceBattleEndProcess();  // call it when the tutorial's battle is over
    static bool PlayHeroProductCutScene(std::uint64_t hero, engine::Callable<void()> onComplete);

    static std::string DebugLog();  // the last tutorials, and what plays now

    void update() override;

private:
    bool Note(std::int64_t kind, std::string_view result, bool plays = false);
    void OnPacketReceived(ePACKET_ID protocol, const void* message, const IPACKET_ERROR* error);
    void OnReported(const proto::GS_TUTORIAL_UPDATE_ACK& message);
    void SendStartRequest();
    engine::Routine SendStartRequestLater(std::int64_t kind, std::int64_t next, double delay);
    void PlayCurrent();
    bool Play(std::int64_t kind);
    void OnCompleted();
    void ForceExit();
    void Report(std::int64_t kind);
    void GoOn();
    static engine::Routine ChangeMusic();
    engine::Routine BeginAgain();

    std::int64_t m_kind = 0, m_reported = 0;
    std::int64_t m_leading = 0;  // the last tutorial that was played, but leads to a battle that was still to be won
    bool m_isAsking = false;     // for the next forced tutorial
    bool m_isHeldBack = false;   // the report couldn't leave: another one is unanswered, or there is no connection
    FreeTutorial m_wish;
    engine::Callable<void()> m_onCounted;  // onEnd of the free tutorial that was completed
    engine::Ref<engine::Cutscene> m_cutscene;
    engine::RoutineHandle m_later;
    std::vector<std::string> m_history;  // "12(PLAY_SUCCESS)"
};

}  // namespace game
