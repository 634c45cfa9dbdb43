#include "ui/debug/GUI_StatusPopup.h"

#include "app/Stage.h"
#include "app/StageManager.h"
#include "app/StartCoWorker.h"
#include "core/system/MemoryHelper.h"
#include "core/time/FrameRateCalculator.h"
#include "data/local/LocalData.h"
#include "engine/Device.h"
#include "engine/GraphicsChip.h"
#include "engine/Named.h"
#include "engine/Screen.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "ui/debug/DebugTools.h"

namespace game {

void GUI_StatusPopup::OnBuilt() {
    using Me = GUI_StatusPopup;
    BindControlEvent(btn_open_ext_info, &Me::OnClickOpenExtInfo);
    Every(250ms, &Me::ShowAll);
}
void GUI_StatusPopup::OnClickOpenExtInfo() {
    SceneObject& info = lbl_ext_info->object();
    info.setActive(!info.activeSelf());
}

void GUI_StatusPopup::ShowAll() {
    const NetGame& session = NetGame::Instance();
    lbl_fps->text = *Format("FPS:{0:F0}", FrameRateCalculator::FrameRate());
    lbl_memory->text =
        *Format("M:{0:N0}MB({1:N0}MB)", MemoryHelper::GetMonoMemory(), MemoryHelper::GetMonoHeapMemory());
    lbl_packet_up->text = *Format("U:{0:N0}", session.Traffic().Sended());
    lbl_packet_dn->text = *Format("D:{0:N0}", session.Traffic().Received());
    lbl_ping->text = *Format("P:{0:N0}", NetGame::Instance().PingChecker().PingTime());
    lbl_memory_total->text = DebugTools::ScreenText();
    if (lbl_ext_info->object().active()) lbl_ext_info->text = MoreInfo();
}

static std::string_view NameOf(engine::SocketState state) {
    static constexpr std::string_view kNames[] = {"Connecting", "Open", "Closing", "Closed", "Unknown"};
    return kNames[static_cast<int>(state)];
}
std::string GUI_StatusPopup::MoreInfo() {
    const engine::Device& phone = engine::device();
    const Stage* const stage = StageManager::Current();
    const int quality = engine::screen().quality;
    std::string text = "Stage: " + (stage ? stage->describe() : std::string()) + "\n";
    // Tells whether there is a key, but never shows it.
    text += *Format("AuthLogined: {0}, AuthKey: {1}\n", RuntimeData::AuthServerLogined,
                    LocalData::AuthEncryptKey.Value().empty() ? "" : "****");
    text += *Format("GameLogined: {0}, NetState: {1}\n", RuntimeData::GameServerLogined,
                    NameOf(NetGame::Instance().State()));
    text += *Format("\tGotUserContentsInfo: {0}\n", RuntimeData::NetDataStateInfo.GotUserContentsInfo);
    text +=
        *Format("\tAvailable: {0}MB, Used: {1}MB\n", MemoryHelper::GetAvailableMemory(), MemoryHelper::GetMonoMemory());
    text += "[00FF00]DeviceName:     " + phone.name + "\nDeviceModel:\t " + phone.model + "\n";
    text += *Format("TotalScore:     {0}\nAverageScore:   {1}\nShaderLevel:\t {2}\n", phone.totalScore,
                    engine::graphicsChip.averageScore, phone.shaderLevel);
    text +=
        *Format("GFXScore:       {0}\nGFXScoreNoScan: {1}\n", phone.graphicsScore, engine::graphicsChip.scoreUnscanned);
    text += *Format("Quality:        {0}/{1} {2}\n[-]", quality + 1, static_cast<int>(EnumGraphicQuality::END),
                    static_cast<EnumGraphicQuality>(quality));
    const auto works = StartCoWorker::Instance().GetWorkerList();
    if (!works.empty()) text += "Worker: ";
    for (const auto& work : works) text.append(work.name).append(", ");
    return text;
}

static const Named<GUI_StatusPopup> s_named;

}  // namespace game
