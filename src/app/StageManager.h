// Decides which stage the game is in, and leads from one to the next.
//     StageManager::ChangeStage(StageType::StageTerritory);
//     StageManager::RebootSystem();  // whatever happens, this is the way back to the title
#pragma once
#include <string_view>

#include "core/Param.h"
#include "core/TMonoSingleton.h"
#include "engine/Widgets.h"
#include "net/ePACKET_ID.h"

namespace game {

enum class StageType;
struct IPACKET_ERROR;
class Stage;

class StageManager final : public TMonoSingleton<StageManager> {
public:
    static void ChangeStage(StageType stage, Param customData = {});  // customData goes to the stage's OnEnter
    template <class T>
    static void ChangeStage(Param customData = {}) {
        Instance().Change(classOf<T>(), std::move(customData));
    }
    static void GotoNextStage();  // from the start towards the game
    static void GotoPrevStage();
    static void RebootSystem();

    static Stage* Current();  // null before the first one
    static std::string_view GetStageName();
    static StageType PrevStage();  // the last stage of another type
    static StageType NextStage();  // Invalid unless the current stage is being left
    static bool IsCurrentStage(StageType stage);
    static bool IsUpdateState();  // the current stage has entered, and no other is coming
    static bool IsInGame();       // past the title and its loading
    static bool IsSupportReconnection();

    Event<void(Stage&)> StageChanged;  // the stage has entered

    void update() override;
    void lateUpdate() override;

private:
    void Change(ClassInfo& stageClass, Param customData);
    Routine ChangeStageAsync(Ref<Stage> next, Param customData);
    Routine ResetMemoryAsync();
    void OnPacketReceived(ePACKET_ID protocol, const void* message, const IPACKET_ERROR* error);

    Ref<Stage> m_current, m_coming, m_left;
    const ClassInfo* m_prev = nullptr;
    RoutineHandle m_changeStage, m_resetMemory;
};

}  // namespace game
