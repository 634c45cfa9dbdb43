/*
 * Enters the field stage at a default or given cell, sends profile requests before and after that
 * entry, adds a row of buildings and leaves for the home base after 30 seconds. The entry runs as
 * one routine, while answers arrive through OnPacketReceived. Both share m_isPending, which holds
 * a new request back until the last one is answered or ten seconds have passed.
 */
#include "app/StagePerformanceTest.h"

#include "app/StageManager.h"
#include "core/InputBlock.h"
#include "data/assets/MakeModel.h"
#include "engine/Assets.h"
#include "engine/Frame.h"
#include "events/ClientEvents.h"
#include "requests/Session.h"
#include "world/camera/GameCameraController.h"
#include "world/field/FieldRoot.h"

namespace game {

static constexpr std::string_view kBlock = "PTEST";

static void CreateFieldBuildings(FieldCell first) {
    // Building i is moved by i * 30 on both axes: from cell (100, 100) the last one, i = 19,
    // stands at (670, 670).
    constexpr int kCount = 20, kGap = 30;
    for (int i = 0; i < kCount && FieldRoot::Instance(); ++i) {
        SceneObject& isle = MakeModel(GamePath::eAssetType::FIELD, "fdc_isle", FieldRoot::Instance()->object());
        isle.localPosition = {static_cast<float>(first.x + i * kGap), 0, static_cast<float>(first.y + i * kGap)};
    }
}

Routine StagePerformanceTest::OnEnter(Param customData) {
    EnterInfomation info{.cell = {100, 100}};
    if (const auto* const given = customData.As<EnterInfomation>()) info = *given;
    if (activeScene() != "scene_territory") co_await SendProfile(0);
    co_await StageField::OnEnter(info);
    // Measurements can only be compared if they are made at the same place.
    GameCameraController::SetPosition(
        {static_cast<float>(info.cell.x) + 0.5f, 0, static_cast<float>(info.cell.y) + 0.5f});
    Util::BlockInput(kBlock, true);
    co_await SendProfile(1);
    CreateFieldBuildings(info.cell);
    co_await seconds(30);
    StageManager::ChangeStage(StageType::StageTerritory);
}
void StagePerformanceTest::OnExit() {
    // Released here and not at the end of OnEnter, so input also comes back when the stage is left
    // before its 30 seconds are over.
    Util::BlockInput(kBlock, false, true);
    StageField::OnExit();
}

// Sends measurements once the last ones were answered. Doesn't wait for ever, since the player can't touch anything
// meanwhile.
Routine StagePerformanceTest::SendProfile(int step) {
    constexpr double kPatience = 10;
    const double start = frame().realTime;
    while (m_isPending && frame().realTime < start + kPatience) co_await nextFrame();
    // Takes over the result of the send: after false the next call has no answer to wait for.
    m_isPending = SendHandle::SendGS_LOG_PROFILE_REQ(step);
}
void StagePerformanceTest::OnPacketReceived(ePACKET_ID protocol, const void*, const IPACKET_ERROR*) {
    if (protocol == ePACKET_ID::GS_LOG_PROFILE_ACK) m_isPending = false;  // also an error
}

}  // namespace game
