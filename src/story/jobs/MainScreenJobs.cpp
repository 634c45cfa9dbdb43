// Follow-up jobs that show news at the main screen's top bar.
#include <algorithm>

#include "data/shown/LocalizedText.h"
#include "engine/Frame.h"
#include "events/jobs/HeroJobs.h"
#include "events/jobs/SubSequentJobManager.h"
#include "events/jobs/TerritoryJobs.h"
#include "model/User.h"
#include "model/missions/MachineGunModeContainer.h"
#include "net/RuntimeData.h"
#include "ui/main/GUI_MainTopMenuBar.h"
#include "ui/messages/GUI_ToastMessageNanoActive.h"
#include "ui/system/GUIScene.h"

namespace game {
using engine::Routine;

// Gains that haven't been shown yet are counted up as one, from the lowest value.
void SubSequentJob_BattlePowerUp::TryShow(std::int64_t curBattlePower, std::int64_t newBattlePower) {
    std::int64_t& from = RuntimeData::CurBattlePower;
    const bool isUnshown = from != 0 || RuntimeData::NewBattlePower != 0;
    from = isUnshown ? std::min(from, curBattlePower) : curBattlePower;
    RuntimeData::NewBattlePower = newBattlePower;
    if (!SubSequentJobManager::Waiting<SubSequentJob_BattlePowerUp>()) {
        SubSequentJobManager::Push(SubSequentJob_BattlePowerUp());
    }
}
Routine SubSequentJob_BattlePowerUp::Run() const {
    constexpr double kPatience = 10;
    const engine::Ref<GUI_MainTopMenuBar> bar = GUIScene::Instance()->GetDisplay<GUI_MainTopMenuBar>();
    if (!bar || !bar->IsOpened()) co_return;
    if (RuntimeData::NewBattlePower == 0) {  // a new login has forgotten it; the bar shows the present power
        bar->DrawSoon();
        co_return;
    }
    bar->StartBattlePowerUpAsync(std::exchange(RuntimeData::CurBattlePower, 0),
                                 std::exchange(RuntimeData::NewBattlePower, 0));
    const double end = engine::frame().realTime + kPatience;
    while (bar && bar->IsRunningBattlePowerUpAsync() && engine::frame().realTime < end) co_await engine::nextFrame();
}

Routine SubSequentJob_NanoModeNotice::Run() const {
    const auto mode = User::MachineGunModeContainer().GetData(static_cast<std::int64_t>(KIND));
    if (!mode || !mode->State) co_return;
    GUIScene::Instance()->DestroyDisplay<GUI_ToastMessageNanoActive>();
    Open<GUI_ToastMessageNanoActive>({.strContent = Util::Text("COMMON_NANOMODE_NOTICE")});
    co_await engine::nextFrame();
}

}  // namespace game
