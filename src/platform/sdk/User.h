// The player as the platform knows him, and his friends there. The game's own account is in model/User.h.
//     if (const auto user = Corvane::User::LocalUser()) Greet(user->NickName);
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Callable.h"
#include "platform/sdk/Result.h"

namespace game::Corvane {

struct Device {
    int Idx = 0, DeviceType = 0;
    std::string PhoneNumber, Uid;
    std::string ToString() const;
};
struct Service {                         // another service with whose account the player can log in
    std::string ServiceType, ServiceId;  // "google"
    int ServiceCode = 0;
    int Status = 0;  // 1: linked
    std::string ToString() const;
};
struct Game {  // of the same publisher
    int Blocked = 0;
    std::int64_t BlockedDate = 0;
    int GameCode = 0, Quit = 0;
    std::int64_t QuitDate = 0, LastLoginTime = 0;
    int DeviceType = 0;
    std::string ToString() const;
};
struct GameGradeInfo {
    std::string CharacterID, Grade, GradeName;
    std::string ToString() const;
};
struct GameGrade {
    bool HasInfo = false;
    std::int64_t LastInfoRegData = 0;
    std::vector<GameGradeInfo> GameGradeInfos;
    std::string ToString() const;
};
struct GameUserGradeInfo {
    std::string CharacterID, Grade, GradeCode, GradeName;  // GradeCode: "GOLD"
    std::string ToString() const;
};
struct AdInformationPolicy {
    std::string GameName, WithdrawalPosition;
    std::int64_t AgreeDate = 0;
    std::string ToString() const;
};
struct PccInfo {
    std::string Name, CertedData, BirthYmd;
};

struct JLocalUser {  // only log it by ToString, which leaves out who the player is
    int UserKey = 0;
    std::string CountryCode, NickName;
    int EmailCert = 0;
    std::string ProfileImage, GreetingMessage;
    int JoinType = 0;
    std::int64_t JoinDate = 0;
    int Quit = 0;
    std::int64_t QuitDate = 0;
    int Blocked = 0;
    std::int64_t BlockedDate = 0;
    int PolicyAgree = 0, PhoneCert = 0;
    std::string RealName, BirthDay;
    std::vector<Device> Devices;
    std::vector<Service> Services;
    std::vector<Game> Games;
    std::optional<Corvane::GameGrade> GameGrade;
    std::vector<GameUserGradeInfo> GameUserGradeInfos;
    std::optional<Corvane::AdInformationPolicy> AdInformationPolicy;
    std::optional<Corvane::PccInfo> PccInfo;
    std::string ToString() const;
};

struct Friend {
    int Idx = 0, UserKey = 0, RelativeType = 0, JoinType = 0;
    std::string NickName, GreetingMessage;
    std::int64_t JoinDate = 0, RegDate = 0;
    std::string ProfileImage;
    std::string ToString() const;
};

struct CharacterInfo {  // what the game tells the platform about the player
    std::string CharacterID, ServerID, Name, Job;
    int Level = 0;
    std::string ExtraInfo;
    std::string ToString() const;
};

class User {
public:
    enum class FriendStatus { FRIEND, DELETE, BLOCK };
    template <class... More>
    using Callback = engine::Callable<void(const Result&, More...)>;
    using OnFriends = Callback<const std::vector<Friend>&>;  // none when the call fails

    static std::optional<JLocalUser> LocalUser();  // as the platform knows the player now; nullopt before a login
    static void RequestProfile(Callback<> callback);
    static void ReqeustUpdateGameCharacter(const CharacterInfo& characterInfo, Callback<> callback);
    static void ReqeustDeleteGameCharacter(std::string_view characterId, Callback<> callback);

    static void RequestFriends(OnFriends callback);
    static void RequestRecommendFriends(OnFriends callback);
    static void RequestSearchUsers(std::string_view nickname, OnFriends callback);
    static void RequestAddFriend(int userKey, Callback<> callback);
    static void RequestUpdateFriendStatus(int userKey, FriendStatus status, Callback<> callback);
};

}  // namespace game::Corvane
