// Sends events and requests to the social network.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/text/Json.h"
#include "engine/Callable.h"
#include "platform/sdk/Result.h"

namespace game::Corvane {

// Names of the events and parameters that the network knows.
struct FBAppEventName {
    static constexpr std::string_view AchievedLevel = "fb_mobile_level_achieved",
                                      ActivatedApp = "fb_mobile_activate_app",
                                      AddedPaymentInfo = "fb_mobile_add_payment_info",
                                      AddedToCart = "fb_mobile_add_to_cart",
                                      AddedToWishlist = "fb_mobile_add_to_wishlist",
                                      CompletedRegistration = "fb_mobile_complete_registration",
                                      CompletedTutorial = "fb_mobile_tutorial_completion",
                                      InitiatedCheckout = "fb_mobile_initiated_checkout",
                                      Purchased = "fb_mobile_purchase", Rated = "fb_mobile_rate",
                                      Searched = "fb_mobile_search", SpentCredits = "fb_mobile_spent_credits",
                                      UnlockedAchievement = "fb_mobile_achievement_unlocked",
                                      ViewedContent = "fb_mobile_content_view";
};
struct FBAppEventParameterName {
    static constexpr std::string_view ContentID = "fb_content_id", ContentType = "fb_content_type",
                                      Currency = "fb_currency", Description = "fb_description", Level = "fb_level",
                                      MaxRatingValue = "fb_max_rating_value", NumItems = "fb_num_items",
                                      PaymentInfoAvailable = "fb_payment_info_available",
                                      RegistrationMethod = "fb_registration_method", SearchString = "fb_search_string",
                                      Success = "fb_success";
};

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
