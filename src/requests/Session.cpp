/*
 * Sends the requests that take a player from account and login into the game, along with reports
 * on progress and performance. The small helpers at the top supply the client version, device id,
 * language and country code, so that the requests which need them fill them in the same way. Most
 * other values come from LocalData, which must hold the account, server and key before the
 * requests that use them are sent. Two functions also change state: starting the game updates the
 * relogin count and clears the intro's duration, and a funnel report is noted in LocalData.
 */
#include "requests/Session.h"

#include "core/Enums.h"
#include "core/system/MemoryHelper.h"
#include "core/text/Format.h"
#include "core/text/Number.h"
#include "core/time/FrameRateCalculator.h"
#include "core/time/GameTimer.h"
#include "data/local/LocalData.h"
#include "data/settings/NBuildSettings.h"
#include "data/shown/Language.h"
#include "engine/Device.h"
#include "model/User.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "net/request/GS_ACCOUNT.h"
#include "net/request/GS_BASE.h"
#include "net/request/GS_LOG.h"
#include "net/request/GS_LOGIN.h"
#include "net/request/GS_SERVER.h"
#include "net/request/GS_USER.h"
#include "platform/device/Phone.h"
#include "platform/device/Push.h"
#include "platform/reports/CommonLog.h"
#include "platform/sdk/ZQCorvaneSettings.h"
#include "platform/shop/PaymentManager.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIWorkspace.h"

namespace game {

static constexpr int kPublisherLogin = 2;  // the server's number for this way to log in

// The numeric version that the account, login and game start requests carry. The profile report
// uses the bundleVersion field instead.
static int ClientVersion() {
    return NBuildSettings::Instance().GetApplier<BS_PlayerSettings>().GetBundleVersion();
}
// Prefers the id from the common log and falls back to the engine's identifier when that one is
// empty. The default argument fetches a log on each call; a caller that already has one passes it
// in.
static std::string DeviceID(const CommonLog& log = PaymentManager::GetCommonLogInfo()) {
    return log.Device_ID.empty() ? engine::device().identifier : log.Device_ID;
}
static int LanguageCode() {
    return static_cast<int>(Language::Instance().GetLanguageCode());
}
// The setting is text. If it can't be read as a number, 0 is sent in its place.
static int MCC() {
    return ParseNumber<int>(ZQCorvaneSettings::MCC).value_or(0);
}

// Account

bool SendHandle::SendGS_ACCOUNT_CREATE_REQ() {
    return Send(request::GS_ACCOUNT_CREATE_REQ{.AccountNo = LocalData::AccountNo,
                                               .Language = LanguageCode(),
                                               .MCC = MCC(),
                                               .DeviceID = DeviceID(),
                                               .AuthKey = LocalData::AuthEncryptKey.Value(),
                                               .ClientVer = ClientVersion(),
                                               .OSVersion = engine::device().operatingSystem});
}
bool SendHandle::SendGS_ACCOUNT_TRANLATE_REQ() {
    return Send(request::GS_ACCOUNT_TRANSLATE_REQ{.AccountNo = LocalData::AccountNo,
                                                  .ServerID = LocalData::ServerID,
                                                  .AuthKey = LocalData::AuthEncryptKey.Value(),
                                                  .OSVersion = engine::device().operatingSystem});
}
// Names the source by account, server and user, all from LocalData, so these must still be the
// ones to copy when this is called.
bool SendHandle::SendGS_ACCOUNT_COPY_REQ() {
    return Send(request::GS_ACCOUNT_COPY_REQ{.AccountNo = LocalData::AccountNo,
                                             .ServerID = LocalData::ServerID,
                                             .UserID = LocalData::UserID,
                                             .AuthKey = LocalData::AuthEncryptKey.Value()});
}
bool SendHandle::SendGS_ACCOUNT_LEAVE_REQ(std::int64_t userID) {
    return Send(request::GS_ACCOUNT_LEAVE_REQ{.UID = userID});
}
bool SendHandle::SendGS_USER_DELETE_DEL_REQ(int serverID, std::uint64_t userID) {
    // The field is signed, so the unsigned id is cast; values up to the largest int64 stay the
    // same.
    return Send(request::GS_USER_DELETE_DEL_REQ{.ServerID = serverID, .UserID = static_cast<std::int64_t>(userID)});
}

// Login

bool SendHandle::SendGS_LOGIN_REQ() {
    return Send(request::GS_LOGIN_REQ{.AccountNo = LocalData::AccountNo,
                                      .Language = LanguageCode(),
                                      .ClientVer = ClientVersion(),
                                      .DeviceID = DeviceID(),
                                      .AuthKey = LocalData::AuthEncryptKey.Value(),
                                      .OSVersion = engine::device().operatingSystem});
}
bool SendHandle::SendGS_LOGIN_RELOGIN_REQ() {
    // No account number is sent here, unlike in the full login; the stored key and the device id
    // go instead.
    return Send(request::GS_LOGIN_RELOGIN_REQ{.DeviceID = DeviceID(),
                                              .ClientVer = ClientVersion(),
                                              .AuthKey = LocalData::AuthEncryptKey.Value(),
                                              .OSVersion = engine::device().operatingSystem});
}
bool SendHandle::SendGS_LOGIN_CREATE_REQ(std::string_view nickname, std::uint64_t charImageID) {
    // The MCC goes out as the setting's own text here, not as the number that MCC() makes of it.
    return Send(request::GS_LOGIN_CREATE_REQ{.Name = nickname,
                                             .ImageID = charImageID,
                                             .MCC = ZQCorvaneSettings::MCC,
                                             .ClientVer = ClientVersion(),
                                             .OSVersion = engine::device().operatingSystem});
}

// Into the game

bool SendHandle::SendGS_BASE_INFOEX_REQ(eLoaderGroup_ENUM group, std::span<const EnumUserContents> contents) {
    // The request is a named variable because its list is filled in the loop before it is sent.
    request::GS_BASE_INFOEX_REQ request{.Group = static_cast<int>(group)};
    // Each enum value becomes an int, in the caller's order and with any duplicates kept. Without
    // contents, the list stays empty and the request is still sent.
    for (const EnumUserContents content : contents) request.Contents.push_back(static_cast<int>(content));
    return Send(request);
}

// Reports the start of the game with details of the device, shop and app. The intro's duration is
// cut to a whole number, so 12.7 is sent as 12, and std::exchange sets it to 0 in the same step,
// so that a later start doesn't report the same time again.
bool SendHandle::SendGS_BASE_GAMESTART_REQ() {
    // Fetched once and used for several fields, and passed to DeviceID so that it doesn't fetch
    // another.
    const CommonLog log = PaymentManager::GetCommonLogInfo();
    // Must come before the request is built, which reads ReloginCount.
    RuntimeData::RenewReloginCount();
    // The tracking permission stays 0: only phones of another make ask the player for it.
    return Send(request::GS_BASE_GAMESTART_REQ{
        .PlayTime = static_cast<std::int64_t>(std::exchange(RuntimeData::IntroPlayingDuration, 0.f)),
        .ReloginCount = RuntimeData::ReloginCount,
        .ClientVer = ClientVersion(),
        .AuthType = kPublisherLogin,
        .PlatformType = Util::GetPlayerPlatform(),
        .LanguageType = LanguageCode(),
        .OSType = log.OS_ID,
        .MarketType = log.Market_ID,
        .Mcc = MCC(),
        .OSVersion = engine::device().operatingSystem,
        .CorvaneKey = LocalData::AccountID.Value(),
        .PushToken = Util::GetPushToken(),
        .DeviceID = DeviceID(log),
        .DeviceModel = log.Device_Model,
        .ADID = log.AD_ID,
        .TrackerAccountID = log.Tracker_Account_ID,
        .AppID = log.App_ID});
}
bool SendHandle::SendGS_SERVER_LIST_REQ() {
    return Send(request::GS_SERVER_LIST_REQ{});
}
bool SendHandle::SendGS_USER_PING_REQ() {
    return Send(request::GS_USER_PING_REQ{});
}

// Reports for the developers

bool SendHandle::SendGS_LOG_FUNNEL_REQ(std::int64_t reasonID, std::int64_t funnelVersion,
                                       const std::vector<std::int64_t>& paramList,
                                       const std::vector<std::string>& properties) {
    // LocalData keeps the version as an int, while the request below carries the full 64-bit
    // value. Both the lookup and the note must use this same converted number to match.
    const int version = static_cast<int>(funnelVersion);
    // False here means that the reason was already noted for this version, not that sending
    // failed.
    if (LocalData::IsContainLog(reasonID, version)) return false;
    // Noted before Send, so a second call with the same reason and version stops above, whatever
    // Send returns.
    LocalData::AddBeginningLog(reasonID, version);
    request::GS_LOG_FUNNEL_REQ request{.ReasonID = reasonID, .FunnelVersion = funnelVersion, .P = paramList};
    // Each text is wrapped in an entry of its own, as the request's list holds structs and not
    // plain strings.
    for (const std::string& property : properties) request.C.push_back({.C = property});
    return Send(request);
}

// Takes a snapshot of graphics, frame rate and memory at the moment of the call. The frame rate is
// cut to a whole number: 59.9 is sent as 59.
bool SendHandle::SendGS_LOG_PROFILE_REQ(int profilePos) {
    const GUIScene* const scene = GUIScene::Instance();
    // Scene, workspace and panel can each be null, for instance before the interface is up. The
    // report is still sent then, with the size of a default Vec2.
    const Panel* const panel = scene && scene->Workspace() ? scene->Workspace()->ScreenUIRootPanel() : nullptr;
    const Vec2 screen = panel ? panel->viewSize() : Vec2();
    return Send(request::GS_LOG_PROFILE_REQ{
        .DeviceID = DeviceID(),
        .GPU = engine::device().gpu,
        .UserName = User::UserName(),
        .ClientVersion = NBuildSettings::Instance().GetApplier<BS_PlayerSettings>().bundleVersion,
        .ProfilePos = profilePos,
        .GraphicLv = static_cast<int>(LocalData::Graphic_Quality.Value()),
        .FPS = static_cast<int>(FrameRateCalculator::FrameRate()),
        .MonoHeap = MemoryHelper::GetMonoHeapMemory(),
        .MonoUseSize = MemoryHelper::GetMonoMemory(),
        .RuntimeMEMSize = MemoryHelper::GetMonoMemory(),
        .UTC = GameTimer::Now().count() * 10'000,
        .Resolution = *Format("{0}x{1}", screen.x, screen.y)});
}

}  // namespace game
