/*
 * Joins a base address, GAME_CODE and the player's language or country code into web addresses,
 * whose open ends the caller fills in.
 */
#include "platform/servers/CorvaneURL.h"

#include "core/text/Format.h"
#include "data/settings/NBuildSettings.h"
#include "platform/sdk/Common.h"
#include "platform/sdk/ZQCorvaneSettings.h"

namespace game {

// Keeps the language of the first call.
const std::string& CorvaneURL::PlatinumPageURL() {
    static const std::string url = *Format(
        "{0}/game/svip?gcode={1}&lang={2}&&access_token=", NBuildSettings::Instance().GetApplier<BS_Corvane>().webURL,
        ZQCorvaneSettings::GAME_CODE, Corvane::Common::GetCorvaneLanguage());
    return url;
}

// Placeholders in `more` go in as an argument, so they stay for the caller to fill. With the
// default MCC, CouponURL gives /coupon/check?gcode=139&coupon={0}&uid={1}&mcc=450&lan={2} after
// the base address.
static std::string ServiceURL(std::string_view path, std::string_view more = "") {
    return *Format("{0}{1}?gcode={2}{3}&mcc={4}&lan=", Corvane::Common::GetServiceURLs().System, path,
                   ZQCorvaneSettings::GAME_CODE, more, ZQCorvaneSettings::MCC);
}
std::string CorvaneURL::CouponURL() {
    return ServiceURL("/coupon/check", "&coupon={0}&uid={1}") + "{2}";
}
std::string CorvaneURL::NoticeURL() {
    return ServiceURL("/notice/list");
}
std::string CorvaneURL::ImageURL() {
    return ServiceURL("/image-notice/list");
}
std::string CorvaneURL::UrgentNoticeURL() {
    return ServiceURL("/urgent-notice/info");
}

}  // namespace game
