// How the platform's records look in a log: without tokens, and without who the player is.
#include "core/text/Format.h"
#include "platform/sdk/Auth.h"
#include "platform/sdk/Message.h"
#include "platform/sdk/User.h"

namespace game::Corvane {

std::string Result::ToString() const {
    return *Format("[Corvane.Result : Success{0}, errorCode={1}, getErrorMessage={2}", Success,
                   ErrorCode ? std::to_string(*ErrorCode) : "", ErrorMessage);
}

std::string Message::PushToken::ToString() const {
    constexpr const char* kTypes[] = {"FCM", "ADM", "APNS"};
    return *Format("[ PushToken: Type={0} ]", kTypes[static_cast<int>(Type)]);
}
std::string Message::AdPushInfo::ToString() const {
    return *Format("[ AdPushInfo: AdType={0}, PushStatus={1}, ChangedTime={2} ]", AdType,
                   PushStatus == PUSH_STATUS::PUSH_ON ? "PUSH_ON" : "PUSH_OFF", ChangedTime);
}

std::string Auth::ExistUser::ToString() const {
    constexpr std::pair<AuthType, const char*> kNames[] = {
        {AUTO_LOGIN, "AUTO_LOGIN"}, {GUEST, "GUEST"}, {EMAIL, "EMAIL"}, {FACEBOOK, "FACEBOOK"},
        {GOOGLE, "GOOGLE"},         {JOIN, "JOIN"},   {APPLE, "APPLE"}, {FB_GAMEROOM, "FB_GAMEROOM"},
        {GAMECENTER, "GAMECENTER"}, {VTC, "VTC"},
    };
    std::string text = "ExistUserAuthType Info:";
    for (const auto& [type, name] : kNames) {
        if (IsExistUser(type)) text.append(" ").append(name);
    }
    return text;
}
std::string Auth::PGSUserInfo::ToString() const {
    return *Format("[ CollectedLoginType = {0}, PGSInfoCollectDate = {1} ]", CollectedLoginType, PGSInfoCollectDate);
}
std::string Auth::PCCInfo::ToString() const {
    return "[ RegData = " + RegData + " ]";
}

std::string Device::ToString() const {
    return *Format("\n idx={0}\n deviceType={1}", Idx, DeviceType);
}
std::string Service::ToString() const {
    return *Format("\n serviceType={0}\n serviceCode={1}\n status={2}", ServiceType, ServiceCode, Status);
}
std::string Game::ToString() const {
    return *Format(
        "\n blocked={0}\n blockedDate={1}\n gameCode={2}\n quit={3}\n quitDate={4}\n lastLoginTime={5}\n "
        "deviceType={6}",
        Blocked, BlockedDate, GameCode, Quit, QuitDate, LastLoginTime, DeviceType);
}
std::string GameGradeInfo::ToString() const {
    return *Format("\n Grade={0}\n GradeName={1}", Grade, GradeName);
}
std::string GameGrade::ToString() const {
    std::string text = *Format("\n HasInfo={0}\n LastInfoRegData={1}", HasInfo, LastInfoRegData);
    for (const GameGradeInfo& grade : GameGradeInfos) text += grade.ToString();
    return text;
}
std::string GameUserGradeInfo::ToString() const {
    return *Format("\n Grade={0}\n GradeCode={1}\n GradeName={2}", Grade, GradeCode, GradeName);
}
std::string AdInformationPolicy::ToString() const {
    return *Format("[ AdInformationPolicy: GameName={0}, WithdrawalPosition={1}, AgreeDate={2} ]", GameName,
                   WithdrawalPosition, AgreeDate);
}
std::string JLocalUser::ToString() const {
    std::string text = *Format(
        "\n ----- User Info -----\n CountryCode={0}\n EmailCert={1}\n JoinType={2}\n JoinDate={3}\n Quit={4}\n "
        "QuitDate={5}\n Blocked={6}\n BlockedDate={7}\n PolicyAgree={8}\n PhoneCert={9}",
        CountryCode, EmailCert, JoinType, JoinDate, Quit, QuitDate, Blocked, BlockedDate, PolicyAgree, PhoneCert);
    const auto add = [&](std::string_view title, const auto& records) {
        text.append("\n ----- ").append(title).append(" Info -----");
        for (const auto& record : records) text += record.ToString();
    };
    add("Devices", Devices);
    add("Services", Services);
    add("Games", Games);
    if (GameGrade) text += GameGrade->ToString();
    add("Game User Grade", GameUserGradeInfos);
    if (AdInformationPolicy) text += "\n " + AdInformationPolicy->ToString();
    return text;
}

std::string Friend::ToString() const {
    return *Format("\n idx={0}\n relativeType={1}\n joinType={2}\n joinDate={3}\n regDate={4}", Idx, RelativeType,
                   JoinType, JoinDate, RegDate);
}
std::string CharacterInfo::ToString() const {
    return *Format("\n ServerID={0}\n Job={1}\n Level={2}", ServerID, Job, Level);
}

}  // namespace game::Corvane
