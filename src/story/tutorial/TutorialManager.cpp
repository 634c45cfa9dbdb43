/*
 * Plays tutorials and reports them to the server. Forced ones form a loop: a start request is
 * answered, the current tutorial plays, its end either reports it or leads into a battle that must
 * be won first, and the answer to the report asks for the next one. Free tutorials are started by
 * other code but share the playing, ending and reporting. The loop's place is kept in m_kind while
 * a tutorial plays, in m_leading once it has ended but its battle is still to be won, and in
 * m_reported while a report awaits its answer.
 */
#include "story/tutorial/TutorialManager.h"

#include "core/GameFlow.h"
#include "core/QDebug.h"
#include "core/SceneChangeManager.h"
#include "core/content/Defines.h"
#include "core/events/Raise.h"
#include "core/jobs/Held.h"
#include "core/scene/TransformExtensionMethods.h"
#include "core/text/Text.h"
#include "data/local/LocalData.h"
#include "data/tables/CLIENT_EXPLOREBATTLE_INFO.h"
#include "data/tables/COMMON_DISTRICT_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_TUTORIAL_INFO.h"
#include "engine/Cutscene.h"
#include "engine/Frame.h"
#include "engine/Timer.h"
#include "events/ClientEvents.h"
#include "events/PlayEvents.h"
#include "events/jobs/HeroJobs.h"
#include "events/jobs/StoryJobs.h"
#include "model/CheatManager.h"
#include "model/User.h"
#include "model/base/DistrictContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/missions/SuppressionContainer.h"
#include "model/missions/TutorialContainer.h"
#include "model/player/Requirements.h"
#include "net/NetGame.h"
#include "net/messages/Take.h"
#include "net/proto/GS_TUTORIAL.h"
#include "net/proto/INFO_HERO.h"
#include "requests/Battles.h"
#include "requests/Missions.h"
#include "story/cutscenes/CutSceneManager.h"
#include "story/tutorial/TutorialEventTrack.h"
#include "world/battle/BattleManager.h"
#include "world/sound/SoundManager.h"

namespace game {

// Null if the table has no such row, which callers have to check.
static const TutorialRow* RowOf(std::int64_t kind) {
    return COMMON_TUTORIAL_INFO::Instance().GetTABLE(kind);
}

std::int64_t TutorialManager::CurKind() {
    return ValidInstance() ? Instance().m_kind : 0;
}
bool TutorialManager::IsForcedTutorial() {
    const TutorialRow* const row = RowOf(CurKind());
    return row && row->IsForcedTutorial();
}
bool GameFlow::IsInTutorial() {
    return TutorialManager::IsPlaying();
}
bool GameFlow::IsInForcedTutorial() {
    return TutorialManager::IsForcedTutorial();
}

// Whether the player has won what the tutorial leads to.
static bool IsDone(const TutorialRow& row) {
    // A tutorial that leads to nothing is done as soon as it has played. A stage counts once its
    // clear grade isn't 0, a district once it is complete. Content of another category never
    // counts as done.
    const ObjID next = row.NextContent;
    return next.IsEmpty() ||
           (next.Category() == EnumCategory::ExploreBattle &&
            User::SuppressionContainer().GetStageClearGrade(next.KIND()) != 0) ||
           (next.Category() == EnumCategory::District && User::DistrictContainer().IsComplete(next.KIND()));
}

void TutorialManager::Init() {
    if (IsPlaying() || IsReporting()) return;  // the next tutorial follows by itself
    TutorialManager& manager = Instance();
    NetGame::Instance().AddPostPacketReceiver({&manager, &TutorialManager::OnPacketReceived},
                                              NetGame::ePacketReceiverPriority::UILevel);
    manager.SendStartRequest();
}
// Repeats whatever still lacks an answer. If tutorial 12 was reported and isn't completed, it is
// reported again. If it is completed, just the answer was missed, so the loop goes on as if it had
// come. An unanswered start request is repeated through GoOn as well. With nothing outstanding,
// nothing is sent.
void TutorialManager::AskAgain() {
    if (!ValidInstance()) return;
    TutorialManager& manager = Instance();
    if (manager.m_wish.endsWithConnection) StopFreeTutorial(manager.m_kind);
    const std::int64_t reported = std::exchange(manager.m_reported, 0);
    if (reported != 0 && !User::TutorialContainer().IsCompleted(reported)) {
        manager.Report(reported);
    } else if (reported != 0 || manager.m_isAsking) {
        manager.GoOn();
    }
}
// Drops the callback in m_onCounted without calling it, and stops m_later so that a delayed
// request or restart can't come after the reset.
void TutorialManager::Reset() {
    if (!ValidInstance()) return;
    TutorialManager& manager = Instance();
    manager.ForceExit();
    manager.m_later.stop();
    manager.m_leading = manager.m_reported = 0;
    manager.m_isAsking = false;
    manager.m_onCounted = {};
    NetGame::Instance().RemovePostPacketReceiver({&manager, &TutorialManager::OnPacketReceived});
}

// Forced tutorials: ask the server for one, play it, report it, and go on to the next.

void TutorialManager::SendStartRequest() {
    const TutorialRow* const current = User::TutorialContainer().FindCurrentTutorial();
    if (!current) return;
    // This tutorial has already played to its end. If its stage isn't won yet, the code falls
    // through: the tutorial is requested and played again, and its end enters the battle once
    // more.
    if (current->KIND == m_leading) {
        if (IsDone(*current))
            return Report(std::exchange(m_leading, 0));  // only once: a tutorial that isn't counted plays again
        if (current->NextContent.Category() == EnumCategory::District) return;  // the district's plate leads on
    }
    const TutorialRow* const next = User::TutorialContainer().FindCurrentNextTutorial();
    // m_later holds one routine at a time, so a request that is still waiting out its delay gives
    // way to this one.
    m_later.stop();
    m_later = run(SendStartRequestLater(current->KIND, next ? next->KIND : 0, current->StartDelay));
}
Routine TutorialManager::SendStartRequestLater(std::int64_t kind, std::int64_t next, double delay) {
    if (delay > 0) {
        // Held only within this block, so touches are released before the request goes out.
        const Held touches{Hold::Touches};
        co_await realSeconds(delay);
    }
    // Stays set until the answer comes, which lets AskAgain know that the request must be
    // repeated.
    m_isAsking = true;
    SendHandle::SendGS_TUTORIAL_START_REQ(kind, next);
}

// Handles the answers to start requests and to reports, and ignores other packets. A start answer
// plays the current tutorial, an update answer leads on to the next one.
void TutorialManager::OnPacketReceived(ePACKET_ID protocol, const void* message, const IPACKET_ERROR* error) {
    const bool isStart = protocol == ePACKET_ID::GS_TUTORIAL_START_ACK;
    if (!isStart && protocol != ePACKET_ID::GS_TUTORIAL_UPDATE_ACK) return;
    // Cleared on failure, too, so a refused request isn't repeated by AskAgain.
    if (isStart) m_isAsking = false;
    // The answer was to another report, which had held this one back.
    if (!isStart && m_reported != 0 && m_isHeldBack) return Report(m_reported);
    if (error || !message) {
        QDebug::LogError(isStart ? "[Tutorial] START_ACK FAILED" : "[Tutorial] UPDATE_ACK FAILED");
        // With m_leading cleared as well, the end of a battle doesn't report the refused tutorial
        // again.
        if (!isStart) m_reported = m_leading = 0;
    } else if (isStart) {
        // A free tutorial that is playing gives way to the forced one, since PlayCurrent ends
        // whatever plays. A forced one is left to run on.
        if (!IsForcedTutorial()) PlayCurrent();
    } else {
        OnReported(*static_cast<const proto::GS_TUTORIAL_UPDATE_ACK*>(message));
    }
}

void TutorialManager::PlayCurrent() {
    ForceExit();
    const TutorialRow* const current = User::TutorialContainer().FindCurrentTutorial();
    if (current) Play(current->KIND);
}
// Returns whether the tutorial now plays. m_kind is set only once the cutscene exists, so a
// failure doesn't leave a tutorial marked as playing. Success and both kinds of failure go into
// the history, but a start that the cheat setting forbids does not.
bool TutorialManager::Play(std::int64_t kind) {
    if (!CheatManager::AllowTutorials) return false;
    const TutorialRow* const row = RowOf(kind);
    if (!row) {
        QDebug::LogError("[Tutorial] Play {0} Failed : QDT Not Found", kind);
        return Note(kind, "PLAY_FAILED_QDT");
    }
    m_cutscene = CutSceneManager::PlayTutorial(row->CutsceneName, {this, &TutorialManager::OnCompleted});
    if (!m_cutscene) {
        QDebug::LogError("[Tutorial] Play {0} Failed : Cutscene Play Failed", kind);
        return Note(kind, "PLAY_FAILED_CUTSCENE");
    }
    m_kind = kind;
    Note(kind, "PLAY_SUCCESS", true);
    constexpr std::int64_t kWithMusic = 1000;
    // Cutscenes of other tutorials get no listener here, so their messages change neither sound
    // nor music.
    if (kind != kWithMusic) return true;
    m_cutscene->onMessage.add({*this, [this](std::string_view key, int) {
                                   if (key == "PlayIntroSFX") SoundManager::Play_SFX(Defines::SFX_DIRECT_INTRO_02);
                                   if (key == "ChangeBGM") run(ChangeMusic());
                               }});
    return true;
}

// Returns its last argument, so that a failing caller can note the reason and return false in one
// statement. Kind 12 with PLAY_SUCCESS is kept as "12(PLAY_SUCCESS)".
bool TutorialManager::Note(std::int64_t kind, std::string_view result, bool plays) {
    m_history.push_back(*Format("{0}({1})", kind, result));
    return plays;
}
std::string TutorialManager::DebugLog() {
    const TutorialManager& manager = Instance();
    std::string text = "[Tutorial] DebugLog : [History]";
    // Only the last two entries are shown, the older one first: after 11, 12 and 13 the text names
    // 12 and 13.
    const std::size_t count = manager.m_history.size();
    if (count > 1) text += manager.m_history[count - 2] + ",";
    if (count > 0) text += manager.m_history.back();
    const auto* const track =
        manager.m_cutscene ? GetComponentRecursive<TutorialEventTrack>(manager.m_cutscene->object()) : nullptr;
    const auto note = [](bool exists) { return exists ? "(EXIST)." : "(EMPTY)."; };
    text.append(" Cutscene").append(note(manager.m_cutscene != nullptr)).append("Track").append(note(track));
    text += IsPlaying() ? " [Playing]" : " [PlayComplete]";
    // This is the step after the running one, so no name is added during the last step.
    const Tutorial_EventClip* const step = track && IsPlaying() ? track->NextStep() : nullptr;
    return step ? text + step->object().name : text;
}

// Fades out the current music, then starts the stage's own.
Routine TutorialManager::ChangeMusic() {
    constexpr double kFade = 4, kUntilNext = 2;
    const BGMSound music = SoundManager::PlayingBGM();
    // Nothing to do if no music plays or the territory's music is on already.
    if (!music.isUsed || music.m_bgmSoundName == SoundManager::BGM_Territory()) co_return;
    const float volume = music.m_fOriginalVolume * LocalData::Sound_BGMVolume;
    for (const double begin = frame().time; frame().time < begin + kUntilNext; co_await nextFrame()) {
        // The fade is cut short on purpose of the two constants: after 1 second 0.75 of the volume
        // is left, and at 2 seconds, when the loop ends, about half. The new music therefore
        // starts before the old one has faded to silence.
        const auto left = static_cast<float>(1 - (frame().time - begin) / kFade);
        SoundManager::Set_SlateBGMOption(music.m_bgmSoundName, volume * left, 1, 0);
    }
    Raise(GameEvent::ID::BGM_STAGE_PLAY, USE_BGM_EVENT{BGMSound("", 0.3f, 0.3f, 0.5f, true)});
}

// Called when the cutscene ends. ForceExit clears m_kind before it destroys the cutscene, so a
// tutorial that was broken off is turned away by the first check and isn't reported.
void TutorialManager::OnCompleted() {
    if (!IsPlaying()) return;
    const TutorialRow* const row = RowOf(std::exchange(m_kind, 0));
    // The callback moves out of the wish and waits until the server has answered the report, when
    // GoOn calls it.
    m_onCounted = std::exchange(m_wish, {}).onEnd;
    if (!row) return;
    if (IsDone(*row)) return Report(row->KIND);
    // Not won yet, so the report has to wait. It is sent later by ForceBattleEndProcess or by the
    // next SendStartRequest that finds the battle won.
    m_leading = row->KIND;
    const ObjID next = row->NextContent;
    // A district's battle is started by its own job.
    if (next.Category() == EnumCategory::ExploreBattle) EnterToTutorialForceBattle(next.Category(), next.KIND());
}
// If the request can't be sent now, m_reported stays set and the report counts as held back. The
// next update answer then makes OnPacketReceived send it again.
void TutorialManager::Report(std::int64_t kind) {
    m_reported = kind;
    m_isHeldBack = !SendHandle::SendGS_TUTORIAL_UPDATE_REQ(kind);
}
// Reports the tutorial whose battle has just been won. The win itself isn't checked here, so that
// is up to the caller. Nothing is sent while another report is unanswered or if the tutorial is
// completed already.
void TutorialManager::ForceBattleEndProcess() {
    const std::int64_t won = ValidInstance() && !IsReporting() ? Instance().m_leading : 0;
    if (won != 0 && !User::TutorialContainer().IsCompleted(won)) Instance().Report(won);
}

// Other code reports tutorials, too, even while one plays. Only a report of this class leads on.
void TutorialManager::OnReported(const proto::GS_TUTORIAL_UPDATE_ACK& message) {
    if (std::exchange(m_reported, 0) == 0) return;
    const bool hasHero = !message.Heros().empty();
    const Callable<void()> goOn(this, &TutorialManager::GoOn);
    // Only the first hero of the answer gets a scene. GoOn then waits for that scene to end.
    // Without a hero or a scene it is called at once, so the loop doesn't stall.
    if (!hasHero || !PlayHeroProductCutScene(ObjID(message.Heros()[0].HeroID()).KIND(), goOn)) GoOn();
}
// Emptying m_onCounted before the call keeps the callback from running twice. No request is sent
// while a tutorial plays, because its own end leads on.
void TutorialManager::GoOn() {
    if (!IsPlaying()) SendStartRequest();
    std::exchange(m_onCounted, {})();
}

// On false, onComplete has not been taken over and won't be called, so the caller has to go on by
// itself.
bool TutorialManager::PlayHeroProductCutScene(std::uint64_t hero, Callable<void()> onComplete) {
    const auto* const row = COMMON_HERO_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(hero));
    if (!row || row->RecruitCutScene.empty()) return false;
    SubSequentJobManager::Push(SubSequentJob_RecuitHero{hero, std::move(onComplete)});
    return true;
}

// Free tutorials

bool TutorialManager::PlayFreeTutorial(std::int64_t kind, FreeTutorial wish) {
    // Refuses while another tutorial plays, and for a kind that is completed, unknown or forced.
    const TutorialRow* const row = RowOf(kind);
    if (IsPlaying() || User::TutorialContainer().IsCompleted(kind) || !row || row->IsForcedTutorial()) return false;
    TutorialManager& manager = Instance();
    manager.ForceExit();
    if (!manager.Play(kind)) return false;
    // Init may not have registered the receiver, and without it the answer to this tutorial's
    // report would go unnoticed.
    NetGame::Instance().AddPostPacketReceiver({&manager, &TutorialManager::OnPacketReceived},
                                              NetGame::ePacketReceiverPriority::UILevel);
    if (wish.blocksJobs) {
        SubSequentJobManager::Push(SubSequentJob_PlayingTutorialJobBlock{static_cast<std::uint64_t>(kind)});
    }
    // Stored only now, because ForceExit above empties m_wish.
    manager.m_wish = std::move(wish);
    Raise(UPDATE_FREE_TUTORIAL_DATA{kind, false});
    return true;
}
bool TutorialManager::StopFreeTutorial(std::int64_t kind) {
    // CurKind is 0 while nothing plays, so a kind of 0 would otherwise match and be noted as
    // stopped.
    if (kind == 0 || kind != CurKind() || IsForcedTutorial()) return false;
    // Broken off this way, the tutorial isn't reported and its onEnd callback is dropped, so it
    // can be played again later.
    Instance().ForceExit();
    Instance().Note(kind, "FORCE_STOP_SUCCESS");
    return true;
}
void TutorialManager::update() {
    // A wish without isWanted lets the tutorial run to its end. Otherwise the condition is asked
    // at each update, and the first false stops the tutorial.
    if (m_kind != 0 && m_wish.isWanted && !m_wish.isWanted()) StopFreeTutorial(m_kind);
}

// m_kind is cleared first, so that a completion raised while the cutscene is destroyed finds
// nothing playing. m_leading and m_reported stay as they are, since a battle or a report may still
// be pending.
void TutorialManager::ForceExit() {
    m_kind = 0;
    m_wish = {};
    if (m_cutscene) destroyNow(m_cutscene->object());  // also releases what its steps hold
}

// Returns false if no tutorial plays or its requirement isn't met. In the second case the current
// tutorial also starts again from the beginning.
bool TutorialManager::CheckCompleteRequirement() {
    const TutorialRow* const row = RowOf(CurKind());
    if (!row) return false;
    if (Util::VerifyRequirements(row->CompleteRequirement)) return true;
    Instance().m_later = Instance().run(Instance().BeginAgain());
    return false;
}
Routine TutorialManager::BeginAgain() {
    // PlayCurrent destroys the running cutscene, so the restart is put off until the caller, which
    // may be one of its steps, has returned.
    co_await nextFrame();
    PlayCurrent();
}

// The squads of the heroes that a battle requires; the first one leads. Empty when a hero is missing.
static std::vector<ObjID> SquadsOf(std::uint64_t stage, std::span<const ObjID> heroes) {
    std::vector<ObjID> squads;
    for (const ObjID& wanted : heroes) {
        const auto hero = User::HeroContainer().FindHeroByKind(static_cast<std::int64_t>(wanted.KIND()));
        if (!hero) {
            QDebug::LogError("[Tutorial] Battle req Hero is not exist. Stage - {0}, Hero - {1}", stage, wanted.KIND());
            // One missing hero empties the whole list, so the battle isn't entered with only part
            // of its team.
            return {};
        }
        squads.push_back(hero->SquadID);
    }
    if (heroes.empty()) QDebug::LogError("[Tutorial] The battle {0} asks for no heroes.", stage);
    return squads;
}

// Starts the battle that a tutorial leads to. The kind names a district or an explore stage, and
// for a district the stage is taken from its BattleID. Nothing happens if a tutorial battle
// already runs, the row is missing, there is no stage or a required hero is absent.
void TutorialManager::EnterToTutorialForceBattle(EnumCategory battle, std::uint64_t kind) {
    const auto key = static_cast<std::int64_t>(kind);
    const bool isDistrict = battle == EnumCategory::District;
    const auto* const explore = isDistrict ? nullptr : CLIENT_EXPLOREBATTLE_INFO::Instance().GetTUTORIAL(key);
    const auto* const district = isDistrict ? COMMON_DISTRICT_INFO::Instance().GetDISTRICT(key) : nullptr;
    if (BattleManager::IsExploreTutorial() || (!explore && !district)) return;
    const std::uint64_t stage = district ? district->BattleID.KIND() : kind;
    const std::vector<ObjID> squads = SquadsOf(stage, district ? district->RequireHero : explore->RequireHero);
    if (squads.empty() || stage == 0) return;
    if (district && User::DistrictContainer().IsComplete(kind)) {
        // The district has been won already.
        if (ValidInstance() && Instance().m_cutscene) Instance().m_cutscene->stop();
        return;
    }
    // The screen is covered only if the request went out. Otherwise the cover would wait for a
    // battle that doesn't come.
    if (SendHandle::SendGS_EXPLORE_BATTLE_START_REQ(static_cast<std::int64_t>(stage), squads.front(), squads)) {
        SceneChangeManager::CoverUntilBattle(EnumBattle::BATTLE_EXPLORE);
    }
}

}  // namespace game
