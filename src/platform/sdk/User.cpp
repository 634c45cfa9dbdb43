#include "platform/sdk/User.h"

#include <stdexcept>

#include "engine/Log.h"
#include "platform/sdk/CorvaneCallbackManager.h"

namespace game::Corvane {

static constexpr std::string_view kPlugin = "UserPlugin";

static int Number(const Json& record, std::string_view name) {
    return record.At(name).As<int>();
}
static std::string Text(const Json& record, std::string_view name) {
    const std::string text = record.At(name).As<std::string>();
    return text == "null" ? "" : text;
}
static std::int64_t Required(const Json& record, std::string_view name) {
    const auto number = record.At(name).To<std::int64_t>();
    if (!number) throw std::invalid_argument("no number " + std::string(name));
    return *number;
}
template <class T>
static std::vector<T> List(const Json& records, T (*read)(const Json&)) {
    std::vector<T> list;
    if (const auto* const items = records.If<Json::Array>()) {
        for (const Json& item : *items) list.push_back(read(item));
    }
    return list;
}
template <class T>
static std::optional<T> Object(const Json& record, T (*read)(const Json&)) {
    return record.If<Json::Object>() ? std::optional(read(record)) : std::nullopt;
}

static Device ReadDevice(const Json& device) {
    return {Number(device, "idx"), Number(device, "device_type"), Text(device, "phone_number"), Text(device, "uid")};
}
static Service ReadService(const Json& service) {
    return {Text(service, "service_type"), Text(service, "service_id"), Number(service, "service_code"),
            Number(service, "status")};
}
static Game ReadGame(const Json& game) {
    return {Number(game, "blocked"),    Required(game, "blocked_date"),   Number(game, "game_code"),
            Number(game, "game_quit"),  Required(game, "game_quit_date"), Required(game, "last_logintime"),
            Number(game, "device_type")};
}
static GameGradeInfo ReadGradeInfo(const Json& grade) {
    return {Text(grade, "character_id"), Text(grade, "grade"), Text(grade, "grade_name")};
}
static GameGrade ReadGrade(const Json& grade) {
    return {IsTrue(grade.At("has_info")), Required(grade, "last_info_reg_date"),
            List(grade.At("infos"), ReadGradeInfo)};
}
static GameUserGradeInfo ReadUserGrade(const Json& grade) {
    return {Text(grade, "character_id"), Text(grade, "grade"), Text(grade, "grade_code"), Text(grade, "grade_name")};
}
static AdInformationPolicy ReadAdPolicy(const Json& policy) {
    return {policy.At("game_name").As<std::string>(), policy.At("withdrawal_position").As<std::string>(),
            Required(policy, "agree_date")};
}
static PccInfo ReadPcc(const Json& info) {
    return {info.At("name").As<std::string>(), info.At("certed_date").As<std::string>(),
            info.At("birth_ymd").As<std::string>()};
}

static JLocalUser ReadLocalUser(const Json& user) {
    const Json& info = user.At("user_info");
    JLocalUser read{.UserKey = Number(info, "userkey"),
                    .CountryCode = Text(info, "country_code"),
                    .NickName = Text(info, "nickname"),
                    .EmailCert = Number(info, "email_cert"),
                    .ProfileImage = Text(info, "profile_img"),
                    .GreetingMessage = Text(info, "greeting_msg"),
                    .JoinType = Number(info, "join_type"),
                    .JoinDate = Required(info, "join_date"),
                    .Quit = Number(info, "quit"),
                    .QuitDate = Required(info, "quit_date"),
                    .Blocked = Number(info, "blocked"),
                    .BlockedDate = Required(info, "blocked_date"),
                    .PolicyAgree = Number(info, "policy_agree"),
                    .PhoneCert = Number(info, "phone_cert"),
                    .RealName = Text(info, "realname"),
                    .BirthDay = Text(info, "birthday"),
                    .Devices = List(user.At("devices"), ReadDevice),
                    .Services = List(user.At("services"), ReadService),
                    .Games = List(user.At("games"), ReadGame),
                    .GameGrade = Object(user.At("grade"), ReadGrade),
                    .GameUserGradeInfos = List(user.At("user_grades"), ReadUserGrade),
                    .PccInfo = Object(user.At("pcc_info"), ReadPcc)};
    engine::guarded("adPolicyData JSON Parse Error",
                    [&] { read.AdInformationPolicy = Object(user.At("ad_information_policy"), ReadAdPolicy); });
    return read;
}

std::optional<JLocalUser> User::LocalUser() {
    const auto text = engine::callPlugin<std::string>(kPlugin, "GetCorvaneLocalUser");
    if (text.empty()) return std::nullopt;
    std::optional<JLocalUser> user;
    engine::guarded("the platform's user can't be read", [&] {
        const auto json = Json::Parse(text);
        if (!json) throw std::invalid_argument(json.Why());
        user = ReadLocalUser(*json);
    });
    return user;
}

void User::RequestProfile(Callback<> callback) {
    Ask(kPlugin, "RequestProfile", ForResult(std::move(callback)));
}
void User::ReqeustUpdateGameCharacter(const CharacterInfo& characterInfo, Callback<> callback) {
    const Json::Object character = {{"character_id", characterInfo.CharacterID},
                                    {"server_id", characterInfo.ServerID},
                                    {"name", characterInfo.Name},
                                    {"job", characterInfo.Job},
                                    {"level", std::to_string(characterInfo.Level)},
                                    {"extra_info", characterInfo.ExtraInfo}};
    Ask(kPlugin, "ReqeustUpdateGameCharacter", ForResult(std::move(callback)), Json(character).Write());
}
void User::ReqeustDeleteGameCharacter(std::string_view characterId, Callback<> callback) {
    Ask(kPlugin, "ReqeustDeleteGameCharacter", ForResult(std::move(callback)), characterId);
}

// Friends

static Friend ReadFriend(const Json& user) {
    return {Number(user, "idx"),         Number(user, "f_userkey"), Number(user, "f_type"),
            Number(user, "join_type"),   Text(user, "nickname"),    Text(user, "greeting_msg"),
            Required(user, "join_date"), Required(user, "regdate"), Text(user, "profile_img")};
}
static CorvaneDelegate ForFriends(std::string_view list, User::OnFriends callback) {
    return [list, callback = std::move(callback)](const BaseResult& answer) {
        callback(answer.CorvaneResult, List(answer.Member(list), ReadFriend));
    };
}
void User::RequestFriends(OnFriends callback) {
    Ask(kPlugin, "RequestFriends", ForFriends("friends_game", std::move(callback)));
}
void User::RequestRecommendFriends(OnFriends callback) {
    Ask(kPlugin, "RequestRecommendFriends", ForFriends("friends_recommend", std::move(callback)));
}
void User::RequestSearchUsers(std::string_view nickname, OnFriends callback) {
    Ask(kPlugin, "RequestSearchUsers", ForFriends("user_list", std::move(callback)), nickname);
}
void User::RequestAddFriend(int userKey, Callback<> callback) {
    Ask(kPlugin, "ReqeustAddFriend", ForResult(std::move(callback)), userKey);
}
void User::RequestUpdateFriendStatus(int userKey, FriendStatus status, Callback<> callback) {
    Ask(kPlugin, "RequestUpdateFriendStatus", ForResult(std::move(callback)), userKey, status);
}

}  // namespace game::Corvane
