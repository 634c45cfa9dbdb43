/*
 * Keeps one current stage and swaps it for another in a routine. ChangeStage finds the class of a
 * StageType in kStages; Change makes the new stage's object and runs ChangeStageAsync, which
 * leaves the old stage, destroys it and enters the new one. The state of a change lies in
 * m_coming, set until the new stage becomes current, and m_changeStage, held until that stage has
 * entered. A newer change stops the one that is running and takes over from where it stood.
 */
#include "app/StageManager.h"

#include <array>

#include "app/StageBattle.h"
#include "app/StageCleanup.h"
#include "app/StageCutScene.h"
#include "app/StageEnterGame.h"
#include "app/StageField.h"
#include "app/StageStart.h"
#include "app/StageTerritory.h"
#include "app/StartCoWorker.h"
#include "core/BlockScreen.h"
#include "core/GameFlow.h"
#include "core/QDebug.h"
#include "core/SceneChangeManager.h"
#include "core/Windows.h"
#include "core/events/GameEventHandler.h"
#include "core/system/MemoryHelper.h"
#include "data/assets/ResourcesEx.h"
#include "data/assets/Storage.h"
#include "engine/Log.h"
#include "events/ClientEvents.h"
#include "events/jobs/SubSequentJobManager.h"
#include "model/guild/GuildLoginMessages.h"
#include "model/guild/MyGuild.h"
#include "net/NetGame.h"
#include "world/alliances/GuildAllianceManager.h"
#include "world/earth/EarthMap.h"

namespace game {

static constexpr struct {
    StageType type;
    ClassInfo& (*stageClass)();
} kStages[] = {
#define STAGE(name) {StageType::name, &classOf<name>},
#include "app/Stages.def"
#undef STAGE
};

// Compares addresses, so it relies on classOf giving the same ClassInfo object for a class each
// time. Null, as m_prev is before the second stage, gives Invalid, and so does a class that isn't
// listed in Stages.def.
static StageType TypeOf(const ClassInfo* stageClass) {
    for (const auto& stage : kStages) {
        if (&stage.stageClass() == stageClass) return stage.type;
    }
    return StageType::Invalid;
}
StageType Stage::Type() const {
    return TypeOf(&classInfo());
}

void StageManager::ChangeStage(StageType stage, Param customData) {
    // During a reboot, other changes are ignored.
    const bool isOfReboot = stage == StageType::StageCleanup || stage == StageType::StageStart;
    // Once StageCleanup is coming, even a second reboot is dropped; once it is current, only
    // StageStart and StageCleanup get through, so a late change to StageTerritory has no effect.
    // The template overload calls Change directly and doesn't pass this check.
    if (NextStage() == StageType::StageCleanup || (IsCurrentStage(StageType::StageCleanup) && !isOfReboot)) return;
    for (const auto& [type, stageClass] : kStages) {
        if (type == stage) return Instance().Change(stageClass(), std::move(customData));
    }
    QDebug::LogError("Can't create a new stage. {0}", static_cast<int>(stage));
}
void StageManager::GotoNextStage() {
    const StageType now = Current() ? Current()->Type() : StageType::Invalid;
    switch (now) {
        case StageType::StageStart:
            return ChangeStage(StageType::StageEnterGame);
        case StageType::StageCleanup:
            return ChangeStage(StageType::StageStart);
        case StageType::StageEnterGame:
            return ChangeStage(StageType::StageTerritory);
        default:
            QDebug::LogError("No stage follows {0}.", GetStageName());
    }
}
void StageManager::GotoPrevStage() {
    const StageType prev = PrevStage();
    ChangeStage(prev == StageType::Invalid ? StageType::StageTerritory : prev);
}
void StageManager::RebootSystem() {
    ChangeStage(StageType::StageCleanup);
}

Stage* StageManager::Current() {
    return ValidInstance() ? Instance().m_current.get() : nullptr;
}
std::string_view StageManager::GetStageName() {
    return Current() ? std::string_view(Current()->classInfo().name) : "";
}
StageType StageManager::PrevStage() {
    return ValidInstance() ? TypeOf(Instance().m_prev) : StageType::Invalid;
}
StageType StageManager::NextStage() {
    const Stage* const coming = ValidInstance() ? Instance().m_coming.get() : nullptr;
    return coming ? coming->Type() : StageType::Invalid;
}
bool StageManager::IsCurrentStage(StageType stage) {
    return Current() && Current()->Type() == stage;
}
// During OnEnter this is false and m_coming is already empty, so update and lateUpdate leave a
// stage alone until it has entered.
bool StageManager::IsUpdateState() {
    return Current() && !Instance().m_changeStage;
}
bool StageManager::IsInGame() {
    // While the first stage of the game loads, the title still lies above it.
    return Current() && Current()->traits.IsInGame &&
           !StartCoWorker::IsWorking(StartCoWorker::eWork_Type::EventTerritory);
}
bool StageManager::IsSupportReconnection() {
    return Current() && Current()->traits.IsSupportedReconnection;
}

// GameFlow: the same for code that doesn't know the stages
StageType GameFlow::Stage() {
    return StageManager::Current() ? StageManager::Current()->Type() : StageType::Invalid;
}
StageType GameFlow::StageBefore() {
    return StageManager::PrevStage();
}
StageType GameFlow::StageAhead() {
    return StageManager::NextStage();
}
bool GameFlow::IsAt(StageType stage) {
    return StageManager::IsCurrentStage(stage);
}
bool GameFlow::HasEntered() {
    return StageManager::IsUpdateState();
}
bool GameFlow::IsInGame() {
    return StageManager::IsInGame();
}
void GameFlow::GoTo(StageType stage) {
    StageManager::ChangeStage(stage);
}
void GameFlow::GoTo(StageType stage, const Param& data) {
    StageManager::ChangeStage(stage, data);
}
void GameFlow::GoBack() {
    StageManager::GotoPrevStage();
}
void GameFlow::Reboot() {
    StageManager::RebootSystem();
}

// A stage is also updated in the frame in which it is left, but nothing new begins there.
void StageManager::update() {
    if (IsUpdateState()) {
        SubSequentJobManager::Update(*this);
        MyGuild::GuildLoginMessages().Update();
    }
    // m_coming implies m_current: on the very first change, ChangeStageAsync doesn't suspend
    // between setting the one and the other.
    if (IsUpdateState() || m_coming) m_current->OnUpdate();
}
void StageManager::lateUpdate() {
    if (IsUpdateState() || m_coming) m_current->OnLateUpdate();
}
void StageManager::OnPacketReceived(ePACKET_ID protocol, const void* message, const IPACKET_ERROR* error) {
    // A new stage is current before its OnEnter begins, so it can get packets while it is still
    // loading.
    if (m_current) m_current->OnPacketReceived(protocol, message, error);
}

// Each stage has an object of its own under this one, so it outlives the scenes that it loads.
void StageManager::Change(ClassInfo& stageClass, Param customData) {
    // Must come first: a routine still running would go on with the coming stage that the next
    // line destroys.
    m_changeStage.stop();
    if (m_coming) destroy(m_coming->object());  // it has been replaced before it entered
    auto& next = static_cast<Stage&>((new SceneObject(stageClass.name, &object()))->add(stageClass));
    m_changeStage = run(ChangeStageAsync(next, std::move(customData)));
}

Routine StageManager::ChangeStageAsync(Ref<Stage> next, Param customData) {
    NetGame::Instance().AddPostPacketReceiver({this, &StageManager::OnPacketReceived},
                                              NetGame::ePacketReceiverPriority::StageLevel);
    const Ref<Stage> old = m_current;
    const std::string change = *Format("{0} => {1}", old ? GetStageName() : "Nothing", next->classInfo().name);
    QDebug::LogForce("Changing Stage. " + change);
    m_coming = next;
    for (void (*const end)() :
         {&EarthMap::ClearWorldMap, &GuildAllianceManager::Close, &SubSequentJobManager::StopCurrentJob})
        engine::guarded("leaving a stage", end);

    if (old) {
        // If this change has replaced another one, the old stage's OnExit has run already.
        if (old != m_left) engine::guarded("leaving a stage", [&old] { old->OnExit(); });
        // If C is asked for while the change from A to B waits in the frame below, the routine to
        // C finds A in m_left. It doesn't call A's OnExit twice, but does call its
        // OnResetAfterExit, which hasn't run yet.
        m_left = old;
        co_await nextFrame();
        engine::guarded("leaving a stage", [&old] { old->OnResetAfterExit(); });
        old->stopRoutines();
    }
    const ClassInfo* const oldClass = old ? &old->classInfo() : nullptr;
    // Entering the same class again keeps m_prev: after StageTerritory, StageBattle, StageBattle
    // it still names StageTerritory, so GotoPrevStage leads out of the battle and not back into
    // it. It points to the class, since the stage itself is destroyed below.
    if (oldClass != &next->classInfo()) m_prev = oldClass;
    SceneChangeManager::CoverStageChange(PrevStage(), next->Type());
    const bool enough = MemoryHelper::IsEnoughMemory(MemoryHelper::HardCapacityMB);
    // Runs beside the change, which doesn't wait for it. It is started when the old stage's traits
    // ask for it or memory is short, unless m_resetMemory already holds a routine.
    if (!m_resetMemory && ((old && old->traits.IsSupportedResetMemoryOnExit) || !enough)) {
        m_resetMemory = run(ResetMemoryAsync());
    }
    if (old) destroy(old->object());

    m_coming = nullptr;
    m_current = next;
    try {
        co_await next->OnEnter(std::move(customData));
    } catch (const std::exception& failure) {
        engine::logFailure("entering " + next->describe(), &failure);
        // Without the main screen, the player couldn't leave the stage.
        const bool isAway = next->traits.IsInGame && next->Type() != StageType::StageTerritory;
        // StageTerritory is excepted above, since a failure there would lead straight back into
        // it, again and again.
        if (isAway && !Windows::IsMainScreenOpen()) ChangeStage(StageType::StageTerritory);
    }
    co_await nextFrame();        // if the stage has led on, this change ends here
    Util::ClearLoadingScreen();  // a stage that couldn't load hasn't done it
    QDebug::LogForce("Total - Change Stage : " + change);
    // Cleared before the listeners run: they then find IsUpdateState true, and a ChangeStage
    // called by one of them doesn't stop this routine halfway.
    m_changeStage = {};
    StageChanged(*next);
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::GAMESTAGE_CHANGED);
}

// Frees memory once everything that is loading has arrived.
Routine StageManager::ResetMemoryAsync() {
    while (Storage::Instance().CountCurrentLoading() > 0) co_await nextFrame();
    ResourcesEx::Optimize();
}

}  // namespace game
