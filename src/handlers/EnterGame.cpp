// From the login to the running game. Reboots the client when the account or the server has changed.
#include <algorithm>

#include "app/Stage.h"
#include "app/StageManager.h"
#include "app/connect/NetGameConnector.h"
#include "core/BlockScreen.h"
#include "core/EnumNames.h"
#include "core/Windows.h"
#include "core/jobs/SingleJobManager.h"
#include "core/system/ZQLogger.h"
#include "core/text/ByteText.h"
#include "data/local/LocalData.h"
#include "data/settings/ServiceTime.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_ADVERTISE_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_MACHINEGUNMODE.h"
#include "events/ClientEvents.h"
#include "events/jobs/RewardJobs.h"
#include "events/jobs/StoryJobs.h"
#include "events/jobs/TerritoryJobs.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/ServerClocks.h"
#include "model/User.h"
#include "model/base/AttendanceContainer.h"
#include "model/base/DistrictContainer.h"
#include "model/chat/ChatManager.h"
#include "model/field/CityRewardContainer.h"
#include "model/field/Field.h"
#include "model/loading/NetGameDataLoader.h"
#include "model/missions/MissionContainer.h"
#include "model/missions/TutorialContainer.h"
#include "model/player/AdHistoryContainer.h"
#include "model/player/BlockContainer.h"
#include "model/player/NewMarkContainer.h"
#include "model/player/SystemNoticeContainer.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/NetErrorHelper.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "net/messages/Take.h"
#include "net/proto/GS_ACCOUNT.h"
#include "net/proto/GS_BASE.h"
#include "net/proto/GS_LOGIN.h"
#include "net/proto/GS_TRANS.h"
#include "platform/login/CorvaneLoginManager.h"
#include "platform/reports/CorvaneTrackerManager.h"
#include "platform/shop/AdvertiseManager.h"
#include "platform/shop/PaymentManager.h"
#include "requests/Battles.h"
#include "requests/Events.h"
#include "requests/Mail.h"
#include "requests/Session.h"
#include "story/cutscenes/TerritoryIntro.h"
#include "ui/main/GUI_AlertBgScreen.h"
#include "ui/main/GUI_RollingSystemMessageGadget.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "world/WorldObjectManager.h"
#include "world/battle/BattleAutoConnect.h"
#include "world/field/LockRegionWatch.h"
#include "world/modes/MachineGunViewManager.h"

namespace game {

static void Reboot() {
    LocalData::ResetCachedAuthKey();
    StageManager::RebootSystem();
}
// A server that has been restarted knows nothing of what this client holds, so the client reboots.
template <class Ack>
static bool RebootIfServerIsNew(const Ack& message) {
    const bool isNew = Util::SetGameServerTime(message.ServerCreateTime(), message.ServerStartTime());
    if (isNew) Reboot();
    return isNew;
}

// Login

static void KeepAuthKey(proto::Bytes key) {
    LocalData::AuthEncryptKey = Util::GetAnsiString(key);
}
static void ForgetAuthKey() {  // the next login asks for a new one
    LocalData::ShouldRelogin = false;
    LocalData::AuthEncryptKey = std::string();
}
static void AskForCharacter() {
    RuntimeData::GameServerLogined = true;
    RuntimeData::ShouldCreateCharacter = true;
}

// Reboots to make a character. The server may ask for that again and again, so the client waits longer after each try.
static void RebootForCharacter() {
    const int tries = RuntimeData::TriedLoginForCharacter++;
    const auto reboot = [] {
        AskForCharacter();
        StageManager::RebootSystem();
    };
    Stage* const stage = StageManager::Current();
    if (tries == 0 || !stage) return reboot();
    engine::after(1 << std::min(tries, 5), {*stage, reboot}, engine::TimeKind::Real);
}

template <class Ack>
static void SetLoginTimes(const Ack& message) {
    FollowServerClocks(message.GameTimeMSEC(), message.RealTimeMSEC());
    User::Instance().LoginGameTimeMS = message.GameTimeMSEC();
    User::Instance().LoginRealTimeMS = message.RealTimeMSEC();
}

template <class Ack>
static void RunLogin(const Ack* message, const IPACKET_ERROR* error) {
    RuntimeData::WatchedIntro = true;
    if (Is(error, proto::Error::E_LOGIN_CHARACTER_CREATION)) {
        AskForCharacter();
        RuntimeData::HomeServerID = RuntimeData::MasterLV = RuntimeData::NewbieServerID = 0;
        RuntimeData::SetCurrServerID(0);
        if (StageManager::IsInGame()) StageManager::RebootSystem();  // characters are only made at the start
        return;
    }
    if (error) ForgetAuthKey();
    if (NetErrorHelper::ShowErrorMsg(error, error ? error->desc : "") || !message) return;
    if (RebootIfServerIsNew(*message)) return;

    SetLoginTimes(*message);
    KeepAuthKey(message->AuthKey());
    LocalData::ShouldRelogin = true;
    RuntimeData::ShouldCreateCharacter = false;
    RuntimeData::GameServerLogined = true;
    RuntimeData::TriedLoginForDormant = 0;
    RuntimeData::HomeServerID = message->HomeServerID();
    RuntimeData::SetCurrServerID(message->CurrServerID());
    RuntimeData::MasterLV = message->MasterLV();
    RuntimeData::NewbieServerID = message->NewbieServerID();
    WorldObjectManager::ViewServerID = LocalData::ServerID;
    ++RuntimeData::ReloginCount;
    NetGameConnector::LoadUserContentsInfo();
}
void OnRecvHandle::GS_LOGIN_ACK(const proto::GS_LOGIN_ACK* message, const IPACKET_ERROR* error) {
    RunLogin(message, error);
}
void OnRecvHandle::GS_LOGIN_RELOGIN_ACK(const proto::GS_LOGIN_RELOGIN_ACK* message, const IPACKET_ERROR* error) {
    RunLogin(message, error);
}

void OnRecvHandle::GS_LOGIN_CREATE_ACK(const proto::GS_LOGIN_CREATE_ACK& message) {
    if (RebootIfServerIsNew(message)) return;
    SetLoginTimes(message);
    RuntimeData::HomeServerID = message.HomeServerID();
    RuntimeData::SetCurrServerID(message.CurrServerID());
    RuntimeData::NewbieServerID = message.NewbieServerID();
    WorldObjectManager::ViewServerID = LocalData::ServerID;
    KeepAuthKey(message.AuthKey());
    LocalData::ShouldRelogin = true;
    RuntimeData::ShouldCreateCharacter = false;
    RuntimeData::WatchedIntro = true;
    NetGameConnector::LoadUserContentsInfo();
}

// Account

template <class Ack>
static void SetAccount(const Ack& message) {
    LocalData::UserID = message.UserID();
    LocalData::ServerID = message.ServerID();
    KeepAuthKey(message.AuthKey());
    LocalData::AuthStatus = EnumAuthStatus::Ok;
}
void OnRecvHandle::GS_ACCOUNT_CREATE_ACK(const proto::GS_ACCOUNT_CREATE_ACK& message) {
    SetAccount(message);
    WorldObjectManager::ViewServerID = LocalData::ServerID;
    // If the player is in the game already, he has lost his old account, to which all the client's data belonged.
    StageManager::IsInGame() ? StageManager::RebootSystem() : void(SendHandle::SendGS_LOGIN_REQ());
}

template <class Ack>
static void LogInElsewhere(const Ack& message) {
    SetAccount(message);
    LocalData::ServerStartTime = 0;  // compared with these, the other server would seem to have restarted
    LocalData::ServerCreateTime = 0;
    SendHandle::SendGS_LOGIN_REQ();
}
void OnRecvHandle::GS_ACCOUNT_TRANSLATE_ACK(const proto::GS_ACCOUNT_TRANSLATE_ACK& message) {
    LogInElsewhere(message);
}
void OnRecvHandle::GS_ACCOUNT_COPY_ACK(const proto::GS_ACCOUNT_COPY_ACK& message) {
    LogInElsewhere(message);
}

static void OnWithdrawalConfirmed(const MessageBox::Feedback& answer) {
    if (answer.Yes() && !answer.touchSpace) CorvaneLoginManager::ClientLogOut();
}
void OnRecvHandle::GS_ACCOUNT_LEAVE_ACK(const proto::GS_ACCOUNT_LEAVE_ACK&) {
    MessageBox::Show(Util::Text("UI_COMMON_NOTICE"), Util::Text("COMMON_CONNECT_WITHDRAW_DELAY"),
                     &OnWithdrawalConfirmed, {Util::Text("UI_COMMON_CONFIRM_CHECK")});
}

void OnRecvHandle::GS_ACCOUNT_LINK_INFO_ACK(const proto::GS_ACCOUNT_LINK_INFO_ACK& message) {
    CorvaneLoginManager::OnLinkAccountInfo(
        CorvaneLoginManager::LinkAccount{.userName = Taken<std::string>(message.Name()),
                                         .guildName = Taken<std::string>(message.GuildName()),
                                         .portraitIndex = message.ImageID(),
                                         .serverId = message.ServerID()});
}

void OnRecvHandle::GS_TRANS_SERVER_DIRECT_ACK(const proto::GS_TRANS_SERVER_DIRECT_ACK*, const IPACKET_ERROR* error) {
    if (Is(error, proto::Error::E_TRANS_SERVER_FAIL_BIRTH_INTERVAL)) {
        const auto text =
            Format(NetErrorHelper::GetErrorMsg(proto::Error::E_TRANS_SERVER_FAIL_BIRTH_INTERVAL), error->desc);
        ToastMessage::Show(text ? *text : error->desc);
        return;
    }
    // The server reports success as an error with the code 0.
    if (!error || NetErrorHelper::ShowErrorMsg(error)) return;
    NetGame::Instance().Reset(false);
    LocalData::ServerStartTime = 0;  // compared with this, the other server would seem to have restarted
    Reboot();
}

// Into the game

void OnRecvHandle::GS_BASE_INFOEX_ACK(const proto::GS_BASE_INFOEX_ACK* message, const IPACKET_ERROR* error) {
    if (!error) {
        NetGameDataLoader::Instance().ReceiveNetGameDataOnStartup(static_cast<eLoaderGroup::ENUM>(message->Group()),
                                                                  message->Data());
        return;
    }
    ZQLogger::Error("BASE_INFO. GS_BASE_INFOEX_ACK.",
                    {{"UserID", std::to_string(User::UserID())}, {"ErrorCode", std::to_string(error->code)}});
    if (Is(error, proto::Error::E_LOGIN_CHARACTER_CREATION)) {
        RebootForCharacter();
    } else {
        ForgetAuthKey();
        MessageBox::ShowRestartNotify(*Format("GS_BASE_INFOEX_ACK \n {0} ({1})",
                                              Util::Text("UI_ERROR_SYSTEM_FAILED_LOAD_SERVER_DATA"), error->code));
    }
}

void OnRecvHandle::GS_BASE_INFO_REFRESH_NFY(const proto::GS_BASE_INFO_REFRESH_NFY&) {
    NetGameConnector::LoadUserContentsInfo();
}

// Queues the machine gun's tutorial, which takes place in the view along the gun: from its beginning, or only its last
// part once there is a new mark for that.
static void PushMachineGun() {
    using Mode = COMMON_MACHINEGUNMODE;
    // After a reconnect, it may still wait or run.
    const auto waiting = SubSequentJobManager::AllWaiting<SubSequentJob_FreeTutorail>();
    const auto isIt = [](const auto* job) {
        return job->StateType == SubSequentJob_FreeTutorail::TutorialType::MachinGunMode;
    };
    if (std::ranges::any_of(waiting, isIt) || MachineGunViewManager::IsOpened()) return;
    constexpr std::uint64_t kReadyToEnd = 22;
    constexpr std::int64_t kNotice = 309;
    SubSequentJob_FreeTutorail job{.StateType = SubSequentJob_FreeTutorail::TutorialType::MachinGunMode};
    if (!User::TutorialContainer().IsCompleted(Mode::TUTORIAL_END_KIND)) {
        job.TutorialKIND = static_cast<std::uint64_t>(int{Mode::MACINEGUN_TUTORIALKIND});
        return SubSequentJobManager::Push(job);
    }
    const auto marks = User::NewMarkContainer().GetCollection(EnumNewMark::Operation);
    if (std::ranges::none_of(marks, [](const ObjID& mark) { return mark.KIND() == kReadyToEnd; })) return;
    job.TutorialKIND = static_cast<std::uint64_t>(int{Mode::MACINEGUN_TUTORIALEND_KIND});
    job.NoticeKIND = kNotice;
    SubSequentJobManager::Push(job);
}
// Offers an advert for a special reward, once the reward's mission is done.
static void PushSpecialAdvert() {
    const auto mission = User::MissionContainer().GetMission(
        static_cast<std::uint64_t>(int{COMMON_CONST_INFO::CONST_SPECIAL_ADPOPUP_MISSION}));
    const auto* const row = COMMON_ADVERTISE_INFO::Instance().GetItemTypeTable(EnumAdvertiseType::SpecialReward);
    if (!mission || !mission->IsDone() || !row) return;
    const auto seen =
        User::AdHistoryContainer().GetData(EnumAdvertiseType::SpecialReward, static_cast<std::uint64_t>(row->KIND));
    if (!seen || seen->BeginTime == 0) {
        SubSequentJobManager::Push(SubSequentJob_Advertise{EnumAdvertiseType::SpecialReward});
    }
}

// The server may not have heard that the player won a district. If it has, the district is open since the login.
static void TellOfWonDistrict() {
    const int district = LocalData::WonDistrict;
    if (district == 0) return;
    if (User::DistrictContainer().IsComplete(static_cast<std::uint64_t>(district))) {
        LocalData::WonDistrict = 0;
    } else {
        SendHandle::SendGS_DISTRICT_BATTLE_COMPLETE_REQ(district, true);
    }
}

// Also comes after each reconnect.
void OnRecvHandle::GS_BASE_GAMESTART_ACK(const proto::GS_BASE_GAMESTART_ACK& message) {
    Util::ClearNetworkScreen();
    if (RebootIfServerIsNew(message)) return;
    User::BlockContainer().Set(message.BlockInfos());
    User::SystemNoticeContainer().Set(message.NoticeInfos());
    GUI_RollingSystemMessageGadget::Init();
    User::CityRewardContainer().ForgetRequestCondition();  // the answer to a taken reward may have been lost
    User::CityRewardContainer().CheckRequestCondition_DailyReward();
    ChatManager::Instance().SentFirstMessage = {};  // the answer to a message may have been lost, too
    RuntimeData::NetDataStateInfo.GameStarted = true;
    RuntimeData::TriedLoginForCharacter = 0;
    CorvaneTrackerManager::TrackerEventChangeUserInfo();
    if (User::TutorialContainer().IsCompleteFirstTutorial()) CorvaneTrackerManager::TrackerEventGamePlayStart();
    if (StageManager::IsCurrentStage(StageType::StageField)) Field::Instance().TurnOnEyesight();
    User::Instance().UserCreateTime = message.UserCreateTime();
    // An advert that hadn't begun when the player quit doesn't begin by itself: nobody would ask for its reward.
    if (!RuntimeData::IsRelogin && LocalData::AdCommand == static_cast<int>(EnumAdCommand::Start))
        LocalData::InitAdInfo();
    if (LocalData::AdCommand != 0) {  // the last request about an advert wasn't answered
        SendHandle::SendGS_ADVERTISE_REQ(LocalData::AdCommand, static_cast<EnumAdvertiseType>(int{LocalData::AdType}),
                                         LocalData::AdKind, LocalData::AdOwnerContentID, LocalData::AdSubContentID,
                                         enumAdViewType::ADXType);
    }
    AdvertiseManager::ExecuteReconnectPostProcess();  // may request another one, which would then be requested twice
    SingleJobManager::Instance().Execute<TerritoryCutSceneJob>();
    BattleAutoConnect::Run();
    TellOfWonDistrict();
    LockRegionWatch::Instance().Begin();
    if (!std::exchange(RuntimeData::IsRelogin, true)) User::AttendanceContainer().OpenAttendances_Reward();
    PushMachineGun();
    PaymentManager::OpenVipBannerAccordingGrade();
    PushSpecialAdvert();
    SendHandle::SendGS_MAIL_NEWFLAGS_GET_REQ();
    SubSequentJobManager::Push(SubSequentJob_HarborEvent{});
    if (Windows::IsMainScreenOpen()) GUI_AlertBgScreen::CheckOpenAlertScreen();  // an enemy may have set out meanwhile
}

}  // namespace game
