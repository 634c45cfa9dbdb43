/*
 * Decides whether the player may send the sticker found in a text. A text without a sticker
 * passes; otherwise the sticker's group must be free, already among the player's customizings, or
 * unlocked through the condition in its table row.
 */
#include "model/chat/Emoticons.h"

#include "data/shown/EmojiProvider.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "model/User.h"
#include "model/heroes/CustomizingContainer.h"
#include "model/heroes/HeroContainer.h"
#include "platform/shop/PaymentManager.h"

namespace game {

bool Util::OwnEmoticon(std::int32_t group) {
    constexpr std::int32_t kLastFree = 1;
    if (0 <= group && group <= kLastFree) return true;
    if (const auto owned = User::CustomizingContainer().FindCustomizing(group)) {
        // A record of another type does not count as ownership, but it does not refuse the group
        // either: the table row below still decides.
        if (owned->CustomizingType == EnumCustomizingType::Emoticon) return true;
    }
    const auto* const row = COMMON_CUSTOMIZING_INFO::Instance().GetTABLE(group);
    if (!row) return false;
    // What LinkValue1 identifies depends on Link: a package in the shop cases, a hero kind in the
    // hero cases. The lookup is therefore wrapped and runs just for the latter.
    const auto hero = [&] { return User::HeroContainer().FindHeroByKind(row->LinkValue1); };
    switch (row->Link) {
        case EnumCustomizingLink::None:
            return true;
        case EnumCustomizingLink::Emoticon_Buy:
        case EnumCustomizingLink::Emoticon_SeasonPass:
            return PaymentManager::PackageShop().IsBought(row->LinkValue1);
        case EnumCustomizingLink::Emoticon_HeroOwn:
            return hero() != nullptr;
        case EnumCustomizingLink::Emoticon_HeroAwaken: {
            const auto owned = hero();
            return owned && owned->GradeLevel >= row->LinkValue2;
        }
        default:
            return false;
    }
}
bool Util::CanSendEmoji(std::string_view text) {
    const EmojiVO* const sticker = EmojiProvider::Instance().FindEmoticon(text);
    return !sticker || OwnEmoticon(sticker->Group);
}

}  // namespace game
