// Where the banners of the shop's server lead: to an event, a product, a window, a page of the web.
//     if (FollowBanner(banner)) Close();
#pragma once

namespace game {
struct EventBannerInfoByLangueType;
struct UserEventBannerInfo;

bool FollowBanner(const UserEventBannerInfo& banner);          // false: he can't go there, as he is told
int ProductInShop(const EventBannerInfoByLangueType& banner);  // the first that is on sale there; 0 for none

}  // namespace game
