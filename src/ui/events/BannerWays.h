// Opens what a banner of the shop's server leads to: an event, a product, a window or a page of the web.
//     if (FollowBanner(banner)) Close();
#pragma once

namespace game {
struct EventBannerInfoByLangueType;
struct UserEventBannerInfo;

bool FollowBanner(const UserEventBannerInfo& banner);          // false, with a notice, if the player can't go there
int ProductInShop(const EventBannerInfoByLangueType& banner);  // its first product that is on sale; 0: none

}  // namespace game
