#include "platform/sdk/Recommend.h"

#include <algorithm>

#include "platform/sdk/CorvaneCallbackManager.h"

namespace game::Corvane {

static constexpr std::string_view kPlugin = "RecommendPlugin";

// Unlike other plugins, this one takes the id for the answer as the last argument.
static std::string WaitFor(Recommend::Callback callback) {
    return CorvaneCallbackManager::Instance().addCorvaneDelegate(ForResult(std::move(callback)));
}
static Json Write(const Recommend::RecommendItem& item) {
    return Json::Object{
        {"item_view_position", item.ViewPosition}, {"type", std::to_string(static_cast<int>(item.Type))},
        {"tracking_id", item.TrackingID},          {"kind", item.ItemID},
        {"rank", std::to_string(item.Rank)},       {"method_type", std::to_string(item.MethodType)}};
}

void Recommend::RequestInfo(const RequestParam& requestParam, Callback callback) {
    Json::Object request;
    if (std::ranges::find(requestParam.ScopeList, Scope::ITEM) != requestParam.ScopeList.end())
        request.emplace_back("similar_item_id", requestParam.SimilarItemID);
    request.emplace_back("scope", Json::Array(requestParam.ScopeList.begin(), requestParam.ScopeList.end()));
    engine::callPlugin(kPlugin, "RequestInfo", Json(std::move(request)).Write(), WaitFor(std::move(callback)));
}
void Recommend::ViewLog(const std::vector<RecommendItem>& items, Callback callback) {
    Json::Array viewed;
    for (const RecommendItem& item : items) viewed.push_back(Write(item));
    engine::callPlugin(kPlugin, "ViewLog", Json(Json::Object{{"recommend_items", std::move(viewed)}}).Write(),
                       WaitFor(std::move(callback)));
}
void Recommend::RecommendItem::Log(LogType type, Callback callback) const {
    engine::callPlugin(kPlugin, "Log", type, Write(*this).Write(), WaitFor(std::move(callback)));
}

static Json AskNow(std::string_view method, const auto&... arguments) {
    const auto answer = Json::Parse(engine::callPlugin<std::string>(kPlugin, method, arguments...));
    return answer ? *answer : Json();
}
std::vector<Recommend::RecommendItem> Recommend::GetItems(ItemType type) {
    const Json answer = AskNow("GetItems", type);
    std::vector<RecommendItem> items;
    if (const auto* const found = answer.At("result").If<Json::Array>()) {
        for (const Json& item : *found) {
            items.push_back({static_cast<ItemType>(item.At("type").As<int>()), item.At("tracking_id").As<std::string>(),
                             item.At("kind").As<std::string>(), item.At("rank").As<int>(),
                             item.At("method_type").As<int>(), ""});
        }
    }
    return items;
}
Recommend::UserPurchasePower Recommend::GetUserPurchasePower() {
    const Json power = AskNow("GetUserPurchasePower");
    return {power.At("update_time_kst").As<std::string>(), power.At("price_upper").As<int>(),
            power.At("price_lower").As<int>()};
}

}  // namespace game::Corvane
