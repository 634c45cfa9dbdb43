// Plays the tutorials: those that every new player goes through, one after the other as the server says, and free ones
// that a feature begins.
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
    bool blocksJobs = false;              // no follow-up job comes meanwhile
    bool endsWithConnection = false;      // what it shows may be over when the player is back
    std::function<bool()> isWanted = {};  // stopped once it says no; asked in each frame
    engine::Callable<void()> onEnd = {};  // the server has counted it
};

class TutorialManager final : public TMonoSingleton<TutorialManager> {
public:
    static bool IsPlaying() { return CurKind() > 0; }
    static std::int64_t CurKind();  // 0: none plays
    static bool IsForcedTutorial();
    static bool IsReporting() { return ValidInstance() && Instance().m_reported != 0; }  // one is over, not yet counted

    static void Init();      // goes on with the forced ones
    static void AskAgain();  // what the server hadn't answered when the connection was lost
    static void Reset();     // of a player who leaves
    static bool PlayFreeTutorial(std::int64_t kind, FreeTutorial wish = {});  // false: it didn't begin
    static bool StopFreeTutorial(std::int64_t kind);

    // For steps and battles.
    static bool CheckCompleteRequirement();  // false: the tutorial begins again
    static void EnterToTutorialForceBattle(EnumCategory battle, std::uint64_t kind);
    static void ForceBattleEndProcess();  // the tutorial's battle is over, too
    static bool PlayHeroProductCutScene(std::uint64_t hero, engine::Callable<void()> onComplete);

    static std::string DebugLog();  // what has been played last, and what plays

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

    std::int64_t m_kind = 0, m_lastComplete = 0, m_reported = 0;
    bool m_isAsking = false;    // for the next forced one
    bool m_isHeldBack = false;  // the report: another one has no answer yet, or there is no connection
    FreeTutorial m_wish;
    engine::Callable<void()> m_onCounted;  // of the free one that is over
    engine::Ref<engine::Cutscene> m_cutscene;
    engine::RoutineHandle m_later;
    std::vector<std::string> m_history;  // "12(PLAY_SUCCESS)"
};

}  // namespace game
