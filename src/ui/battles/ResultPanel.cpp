/*
 * Fills in what result windows share when they open: the battle's time, the music, and a grey
 * picture after a defeat. Begin comes before Compare, since it empties the checksum label that
 * Compare may fill. ReturnFromBattle needs no panel; it hands its two callbacks to the screen
 * change, which leads to the field or to the territory.
 */
#include "ui/battles/ResultPanel.h"

#include "core/GameFlow.h"
#include "core/QDebug.h"
#include "core/SceneChangeManager.h"
#include "core/content/Defines.h"
#include "core/events/Raise.h"
#include "core/system/BuildKind.h"
#include "core/system/ZQLogger.h"
#include "core/text/Format.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "ui/tooltips/ToolTip.h"
#include "world/battle/BattleManager.h"
#include "world/camera/CamComponent_Battle.h"
#include "world/camera/GameCameraController.h"

namespace game {

static void TurnGrey() {
    auto* const view = dynamic_cast<CamComponent_Battle*>(GameCameraController::CurCamComponet());
    if (!view) return;
    // The settings are copied, changed and written back as a whole, so everything but the
    // saturation stays as it was.
    PostProfile::Basic colors = view->GetBasicSettings();
    colors.saturation = 0;
    view->SetBasicSettings(colors);
}
void ResultPanel::Begin(WindowDisplay& window, bool won) const {
    Util::CloseToolTip();
    lbl_Time->text = Util::Text("BATTLE_UI_RESULT_TIME") + " " +
                     Util::TimeSpanSecToDigitalString(BattleManager::GetPassedBattleTime(), {.showHours = false});
    lbl_CheckSum->text = "";
    if (!won) TurnGrey();
    window.displayBGMData = BGMSound(won ? Defines::BGM_BATTLE_WIN : Defines::BGM_BATTLE_LOSE, 0.3f, 0.3f, 0.5f, true);
    Raise(ID::BGM_PLAY, USE_BGM_EVENT{window.displayBGMData});
}
void ResultPanel::Compare(std::int64_t client, std::int64_t server) const {
    if (client == server) return;
    const std::string sums = *Format("Client : {0}, Server : {1}", client, server);
    // Outside the live build the label shows both sums; the log gets them in every build.
    if (!Util::IsLIVE()) lbl_CheckSum->text = sums;
    QDebug::LogError("{0}", sums);
    ZQLogger::Error("CheckSum is different", {{"UserID", std::to_string(User::UserID())},
                                              {"CombatID", BattleManager::Info().CombatID.ToString()},
                                              {"CheckSum", sums}});
}

void ReturnFromBattle(std::function<void()> covered, std::function<void()> arrived) {
    // Any stage but the field leads to the territory.
    const StageType goal =
        GameFlow::StageBefore() == StageType::StageField ? StageType::StageField : StageType::StageTerritory;
    // Both lambdas own their callback and the goal, because they may run after this function has
    // returned. An empty callback is skipped, since calling an empty std::function throws.
    const auto change = [goal, covered = std::move(covered)] {
        if (covered) covered();
        GameFlow::GoTo(goal);
    };
    const auto end = [goal, arrived = std::move(arrived)] {
        if (arrived && GameFlow::IsAt(goal)) arrived();  // another battle may have begun meanwhile
    };
    SceneChangeManager::PlayScreenChange(SceneChangeManager::ChangeMode::Loding,
                                         {.m_EenCB = end, .m_MiddleCB = change});
}

}  // namespace game
