// Items that the platform recommends to the player, and reports of what he does with them.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/Callable.h"
#include "platform/sdk/Result.h"

namespace game::Corvane {

class Recommend {
public:
    struct Scope {
        static constexpr std::string_view ALGORITHM = "algorithm", STATISTIC = "statistic", ITEM = "item",
                                          USER = "user";
    };
    enum class ItemType { ALGORITHM, STATISTIC, ITEM };
    enum class LogType { VIEW, CLICK, BUY };
    using Callback = engine::Callable<void(const Result&)>;

    struct RequestParam {
        std::vector<std::string> ScopeList;
        std::string SimilarItemID;  // for Scope::ITEM: the item that the recommended ones should resemble
        std::string ToString() const;
    };
    struct RecommendItem {
        ItemType Type{};
        std::string TrackingID, ItemID;
        int Rank = 0, MethodType = 0;
        std::string ViewPosition;  // where the item was shown; to be set before it is logged
        std::string ToString() const;

        void Log(LogType type, Callback callback) const;
    };
    struct UserPurchasePower {
        std::string UpdateTimeKST;
        int UpperPrice = 0, LowerPrice = 0;
        std::string ToString() const;
    };

    static void RequestInfo(const RequestParam& requestParam, Callback callback);
    static std::vector<RecommendItem> GetItems(ItemType type);  // of the last request
    static UserPurchasePower GetUserPurchasePower();
    static void ViewLog(const std::vector<RecommendItem>& items, Callback callback);
};

}  // namespace game::Corvane
