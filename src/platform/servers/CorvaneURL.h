// Web pages of the platform, beside those that its own windows open. What an address lacks at its end, the caller adds.
#pragma once
#include <string>

namespace game::CorvaneURL {

const std::string& PlatinumPageURL();  // for the best customers; wants the player's token
std::string CouponURL();               // with {0} for the coupon, {1} for the player, {2} for his language
std::string NoticeURL();               // these three want a language
std::string ImageURL();
std::string UrgentNoticeURL();

}  // namespace game::CorvaneURL
