// Addresses of the platform's web pages that its own windows don't open. All but CouponURL want a value appended.
#pragma once
#include <string>

namespace game::CorvaneURL {

const std::string& PlatinumPageURL();  // for the best customers; append the player's access token
std::string CouponURL();               // a format: {0} is the coupon, {1} the player, {2} his language
std::string NoticeURL();               // append a language to this one and the next two
std::string ImageURL();
std::string UrgentNoticeURL();

}  // namespace game::CorvaneURL
