// What the game tells the social network, and asks of it.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/text/Json.h"
#include "engine/Callable.h"
#include "platform/sdk/Result.h"

namespace game::Corvane {

class Facebook {
public:
    enum class HTTPMethod { GET, POST, DELETE };
    enum class OGActionType { SEND, ASKFOR, TURN };
    template <class... More>
    using Callback = engine::Callable<void(const Result&, More...)>;

    static void ActivateApp(std::string_view facebookAppID);
    static void SetIsDebugEnabled(bool enable);
    static void AddPermissions(const std::vector<std::string>& permissions);
    static void LogEvent(std::string_view eventName, std::optional<double> valueToSum = {},
                         const Json::Object& parameters = {});
    static void LogPurchase(double purchaseAmount, std::string_view currency, const Json::Object& parameters = {});

    static void ExecuteGraphRequest(std::string_view graphPath, Callback<const Json&> callback);
    static void ExecuteGraphRequest(std::string_view graphQuery, const Json::Object& parameters, HTTPMethod httpMethod,
                                    Callback<const Json&> callback);
    static void OpenFriendFinderDialog(Callback<> callback);
    static void UploadImageToMediaLibrary(Callback<> callback);
    static void UploadVideoToMediaLibrary(Callback<> callback);

    // This platform refuses these at once.
    static void AppRequest(std::string_view message, OGActionType actionType, std::string_view objectId,
                           const std::vector<std::string>& recipients, std::string_view data, std::string_view title,
                           Callback<const Json&> callback);
    static void Share(std::string_view link, Callback<> callback);
};

}  // namespace game::Corvane
