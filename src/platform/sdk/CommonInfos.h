// What the platform says about maintenance, policies and notices.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/EnumNames.h"

namespace game {
// A declaration is enough because Json appears below just in references and as a return type. Code
// that calls getJsonInfo needs the full type.
class Json;
}
namespace game::Corvane {
struct BaseResult;

struct MaintenanceInfo {
    enum class Maintenance { GameMaintenance, CorvaneMaintenance };
    Maintenance MaintenanceType = Maintenance::GameMaintenance;
    std::vector<std::string> BypassUsers;  // users who may play during the maintenance
    // Stored as the numbers the platform sends, without conversion.
    std::int64_t StartDate = 0, EndDate = 0;
    int Index = 0;
    std::string Title, Url, Content;
    std::vector<std::string> GameServers;
    int PlatformCode = 0;
    std::string ToString() const;

    static std::optional<MaintenanceInfo> Read(const Json& info);  // none if `info` is empty
};

// The values run from 0 to 4. CorvaneUserPolicyInfo::ReadAll also stores -1, for a type whose name
// it doesn't know.
enum class PolicyType { SERVICE_AD, SERVICE, PRIVACY, AD, NIGHT_PUSH };
const EnumNames& NamesOf(PolicyType);

struct CorvanePolicyInfo {
    int Order = -1;
    // The default is value 0, which is SERVICE_AD, so a struct that wasn't filled can't be told
    // from a real one by its type.
    PolicyType Type{};
    bool Required = false;
    std::string Url, Comment, Company;
    bool AgreePolicyed = false;
    std::string ToString() const;

    // Can be shorter than the platform's list, since entries with an unknown type are skipped.
    static std::vector<CorvanePolicyInfo> ReadAll(const BaseResult& answer);
    Json getJsonInfo() const;
};

struct CorvaneUserPolicyInfo {  // what the player has agreed to
    PolicyType Type{};
    bool Required = false, AgreePolicyed = false;
    std::string ToString() const;

    // Has one entry for each policy in the answer, and is empty after a failed call.
    static std::vector<CorvaneUserPolicyInfo> ReadAll(const BaseResult& answer);
};

struct CorvaneNoticeInfos {
    // Base of the notice kinds below. Their readers fill it by position, so a member added or
    // moved here changes what the initializers in Read mean.
    struct Notice {
        int Idx = 0, Platform = 0;
        std::string Url;
    };
    struct CommonNoticeInfo : Notice {
        bool Frequency = false;
        int FrequencyTime = 0;
        std::string Title, Content;
        std::vector<std::string> GameServers;
        std::string ToString() const;
    };
    struct ImageNoticeInfo : Notice {
        bool Frequency = false;
        int FrequencyTime = 0, IsTop = 0, Rate = 0, Order = 0;
        std::int64_t CurrentTime = 0, EndTime = 0;
        std::string Title, ImagePath, ImagePath2;
        std::vector<std::string> GameServers;
        std::string ToString() const;
    };
    struct BannerNoticeInfo : Notice {
        std::string Title, BannerPath;
        std::vector<std::string> GameServers;
        std::string ToString() const;
    };
    struct WebviewNoticeInfo : Notice {
        int PromotionType = 0;
        std::string ToString() const;
    };
    std::vector<CommonNoticeInfo> CommonNoticeInfos;
    std::vector<ImageNoticeInfo> ImageNoticeInfos;
    std::vector<BannerNoticeInfo> BannerNoticeInfos;
    std::vector<WebviewNoticeInfo> WebviewNoticeInfos;
    std::string ToString() const;

    // A list that is missing from the answer, or isn't an array, stays empty; the others are still
    // read.
    static CorvaneNoticeInfos Read(const BaseResult& answer);
};

}  // namespace game::Corvane
