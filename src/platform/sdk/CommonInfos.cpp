/*
 * Turns the platform's JSON answers into plain structs for maintenance, policies and notices.
 * Small helpers fetch one member by name and convert it, and the Read and ReadAll functions
 * assemble the structs from them. Maintenance is read straight from a JSON value. Policies and
 * notices come out of a BaseResult, whose Items gives an empty list after a failed call, so those
 * readers then return empty results rather than an error.
 */
#include "platform/sdk/CommonInfos.h"

#include "core/text/Text.h"
#include "platform/sdk/CorvaneCallbackManager.h"

namespace game::Corvane {

// The unnamed parameter only picks the overload by enum type. The numbers repeat the values of
// PolicyType, so a new or moved enumerator has to be changed here as well.
const EnumNames& NamesOf(PolicyType) {
    static const EnumNames names("PolicyType",
                                 {{"SERVICE_AD", 0}, {"SERVICE", 1}, {"PRIVACY", 2}, {"AD", 3}, {"NIGHT_PUSH", 4}});
    return names;
}

static std::string Text(const Json& record, std::string_view name) {
    return record.At(name).As<std::string>();
}
static int Number(const Json& record, std::string_view name) {
    return record.At(name).As<int>();
}
// "Y" and "y" both count as yes. Any other text, such as "yes" or "true", counts as no.
static bool IsYes(const Json& record, std::string_view name) {
    return ToLower(Text(record, name)) == "y";
}
// Reads a comma-separated text: "a,b" gives the two items "a" and "b".
static std::vector<std::string> List(const Json& record, std::string_view name) {
    const std::string text = Text(record, name);
    std::vector<std::string> items;
    // The word null can arrive as text. Without this check it would become an item of its own.
    if (text.empty() || text == "null") return items;
    // The pieces are views, so each is copied into its own string before the local text goes away.
    for (const std::string_view item : Split(text, ',')) items.emplace_back(item);
    return items;
}

std::optional<MaintenanceInfo> MaintenanceInfo::Read(const Json& info) {
    // A value that isn't an object gives a null pointer here and counts as no maintenance, like an
    // empty object.
    const auto* const members = info.If<Json::Object>();
    if (!members || members->empty()) return std::nullopt;
    const Json &check = info.At("corvane_check"), &period = info.At("info");
    // Flag 1 gives CorvaneMaintenance; any other number, such as 0 or 2, gives GameMaintenance.
    return MaintenanceInfo{
        .MaintenanceType = Number(check, "flag") == 1 ? Maintenance::CorvaneMaintenance : Maintenance::GameMaintenance,
        .BypassUsers = List(check, "bypass_userkey"),
        .StartDate = period.At("start_date").As<std::int64_t>(),
        .EndDate = period.At("end_date").As<std::int64_t>(),
        .Index = Number(period, "idx"),
        .Title = Text(period, "title"),
        .Url = Text(period, "url"),
        .Content = Text(period, "content"),
        .GameServers = List(period, "gserver"),
        .PlatformCode = Number(period, "platform")};
}

// Policies of an unknown type are left out.
std::vector<CorvanePolicyInfo> CorvanePolicyInfo::ReadAll(const BaseResult& answer) {
    std::vector<CorvanePolicyInfo> policies;
    for (const Json& policy : answer.Items("info")) {
        const auto type = ParseEnum<PolicyType>(Text(policy, "type"));
        if (!type) continue;
        // The values go in by position and must follow the member order of CorvanePolicyInfo.
        // "agreed" is read with IsTrue here, while the player's own policy list below spells it as
        // y.
        policies.push_back({Number(policy, "ordering"), *type, IsYes(policy, "required"), Text(policy, "url"),
                            Text(policy, "comment"), Text(policy, "company"), IsTrue(policy.At("agreed"))});
    }
    return policies;
}
// Order and the agreement are written as text, so 2 and true become "2" and "true". Required is
// not part of the object.
Json CorvanePolicyInfo::getJsonInfo() const {
    return Json::Object{{"ordering", std::to_string(Order)},
                        {"type", EnumName(Type)},
                        {"url", Url},
                        {"comment", Comment},
                        {"company", Company},
                        {"agreed", AgreePolicyed ? "true" : "false"}};
}

std::vector<CorvaneUserPolicyInfo> CorvaneUserPolicyInfo::ReadAll(const BaseResult& answer) {
    std::vector<CorvaneUserPolicyInfo> policies;
    for (const Json& policy : answer.Items("policyList")) {
        // A policy of an unknown type may be required, too, so it is kept.
        const auto type = ParseEnum<PolicyType>(Text(policy, "type")).value_or(PolicyType(-1));
        // Type can be -1 here, which matches no enumerator, so code that switches on it has to
        // cope with that.
        policies.push_back({type, IsYes(policy, "required"), IsYes(policy, "agreed")});
    }
    return policies;
}

CorvaneNoticeInfos CorvaneNoticeInfos::Read(const BaseResult& answer) {
    CorvaneNoticeInfos notices;
    // Fills the Notice base that the four kinds share. In the braces below it comes first, because
    // a base precedes the struct's own members.
    const auto common = [](const Json& notice) {
        return Notice{Number(notice, "idx"), Number(notice, "platform"), Text(notice, "url")};
    };
    for (const Json& notice : answer.Items("noticeList")) {
        notices.CommonNoticeInfos.push_back({common(notice), IsTrue(notice.At("frequency")),
                                             Number(notice, "frequency_time"), Text(notice, "title"),
                                             Text(notice, "content"), List(notice, "gserver")});
    }
    for (const Json& notice : answer.Items("imageNoticeList")) {
        // Several neighbours are plain ints, so swapping two of them still compiles. Keep this
        // order in step with ImageNoticeInfo.
        notices.ImageNoticeInfos.push_back(
            {common(notice), IsTrue(notice.At("frequency")), Number(notice, "frequency_time"), Number(notice, "is_top"),
             Number(notice, "rate"), Number(notice, "order"), notice.At("current_time").As<std::int64_t>(),
             notice.At("end_time").As<std::int64_t>(), Text(notice, "title"), Text(notice, "image_path"),
             Text(notice, "image_path2"), List(notice, "gserver")});
    }
    for (const Json& notice : answer.Items("bannerNoticeList")) {
        notices.BannerNoticeInfos.push_back(
            {common(notice), Text(notice, "title"), Text(notice, "banner_path"), List(notice, "gserver")});
    }
    for (const Json& notice : answer.Items("webviewNoticeList"))
        notices.WebviewNoticeInfos.push_back({common(notice), Number(notice, "promotionType")});
    return notices;
}

}  // namespace game::Corvane
