// What the player's guild gathers, researches and gives to its members.
#include <algorithm>

#include "core/content/Defines.h"
#include "core/events/Raise.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "events/UIEvents.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Store.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/guild/GuildAssetTaxContainer.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildGiftContainer.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/GuildResearchContainer.h"
#include "model/guild/GuildSupportAssetContainer.h"
#include "model/guild/MyGuild.h"
#include "net/messages/Take.h"
#include "net/proto/GS_GUILD.h"
#include "ui/messages/ToastMessage.h"
#include "world/sound/SoundManager.h"

namespace game {

// Tax

void OnRecvHandle::GS_GUILD_TAX_DISTRIBUTE_NFY(const proto::GS_GUILD_TAX_DISTRIBUTE_NFY&) {
    ToastMessage::Show(Util::Text("COMMON_SYSTEM_MESSAGE_TAX_SEND_COMPLETE"));
}
void OnRecvHandle::GS_GUILD_TAX_NFY(const proto::GS_GUILD_TAX_NFY& message) {
    auto& taxes = MyGuild::GuildAssetTaxContainer();
    std::int64_t before = 0;
    bool wasHandedOut = false;  // the tax gathered of some resource has gone back to 0
    // The container calls back several times for each tax. PreProcess comes before the new value
    // is written, the last moment to read the old one, and PostUpserted comes after it. Both steps
    // share `before`, which is therefore set anew for each tax.
    taxes.Upsert(message.Asset(), [&](eObjContainerProcess step, std::uint64_t id, const Ptr<GuildAssetTaxObj>& tax) {
        if (step == eObjContainerProcess::PreProcess) {
            // A tax not seen before has no old value and counts as 0, so its first arrival can't
            // look like a payout.
            const auto known = taxes.GetData(id);
            before = known ? known->CurrTax : 0;
        } else if (step == eObjContainerProcess::PostUpserted) {
            // From 500 to 0 the tax was handed out, from 500 to 200 or from 0 to 0 it was not. The
            // |= keeps a hit while the remaining taxes are processed.
            wasHandedOut |= before != 0 && tax->CurrTax == 0;
        }
    });
    // Asked after the whole batch, so the player sees one toast even if several resources went
    // back to 0.
    if (wasHandedOut) ToastMessage::Show(Util::Text("COMMON_SYSTEM_MESSAGE_TAX_SEND_COMPLETE"));
}
void OnRecvHandle::GS_GUILD_TAX_REWARD_NFY(const proto::GS_GUILD_TAX_REWARD_NFY& message) {
    UI_SHOW_GUILD_TAX_GAIN_EFFECT gain{.TargetOID = message.GameObjID()};
    for (const ObjID reward : message.Rewards()) {
        // Rewards of the same KIND are added up: 100 and 50 of one resource are shown as a gain of
        // 150.
        gain.dicTax[static_cast<EnumResourcePoint>(reward.KIND())] += reward.Value1();
    }
    Raise(gain);
}

// Research and buildings, which members contribute to

// `package` is the gift that the contribution has earned for all members, if any.
static void ThankForContribution(std::int64_t package = 0) {
    // A package of 0, the default for contributions with gold, skips the table. An unknown package
    // gives no row, and in both cases only the sound is played.
    const auto* const gift = package > 0 ? COMMON_PACKAGE_INFO::Instance().GetTABLE(package) : nullptr;
    if (gift) ToastMessage::Show(Util::TextFormat("GUILD_MESSAGE_GET_CONTRIBUTE_GIFT", Util::Text(gift->Name)));
    SoundManager::Play_SFX(Defines::SFX_UI_RESOURCE_ACQ);
}
void OnRecvHandle::GS_GUILD_BUILDING_CONTRIBUTE_ACK(const proto::GS_GUILD_BUILDING_CONTRIBUTE_ACK& message) {
    // The answer updates two sides at once: the member who contributed and the building that
    // received it.
    MyGuild::GuildMemberContainer().Upsert(message.Member());
    MyGuild::GuildBuildingContainer().Upsert(message.Building());
    ThankForContribution(message.PackageKIND());
}
void OnRecvHandle::GS_GUILD_BUILDING_CONTRIBUTE_GOLD_ACK(const proto::GS_GUILD_BUILDING_CONTRIBUTE_GOLD_ACK& message) {
    MyGuild::GuildMemberContainer().Upsert(message.Member());
    MyGuild::GuildBuildingContainer().Upsert(message.Building());
    ThankForContribution();
}
void OnRecvHandle::GS_GUILD_RESEARCH_CONTRIBUTE_ACK(const proto::GS_GUILD_RESEARCH_CONTRIBUTE_ACK& message) {
    MyGuild::GuildMemberContainer().Upsert(message.GuildMember());
    // Research goes through MyGuild::SetResearch and not straight into its container, here and in
    // the other research handlers.
    MyGuild::SetResearch(message.GuildResearch());
    ThankForContribution(message.PackageKIND());
}
void OnRecvHandle::GS_GUILD_RESEARCH_CONTRIBUTE_GOLD_ACK(const proto::GS_GUILD_RESEARCH_CONTRIBUTE_GOLD_ACK& message) {
    MyGuild::GuildMemberContainer().Upsert(message.GuildMember());
    MyGuild::SetResearch(message.GuildResearch());
    ThankForContribution();
}
void OnRecvHandle::GS_GUILD_RESEARCH_OPEN_ACK(const proto::GS_GUILD_RESEARCH_OPEN_ACK& message) {
    MyGuild::SetResearch(message.GuildResearch());
    SoundManager::Play_SFX(Defines::SFX_UI_TECH_ACTIVATION);
}
void OnRecvHandle::GS_GUILD_RESEARCH_NFY(const proto::GS_GUILD_RESEARCH_NFY& message) {
    MyGuild::SetResearch(message.GuildResearch());
}
void OnRecvHandle::GS_GUILD_RESEARCH_SHOW_KIND_NFY(const proto::GS_GUILD_RESEARCH_SHOW_KIND_NFY& message) {
    // Sent as a number. Values above 0 turn it on.
    MyGuild::GuildResearchContainer().ShowKIND = message.ShowKIND() > 0;
}
void OnRecvHandle::GS_GUILD_REFRESH_TIME_DONATION_BONUS_ACK(
    const proto::GS_GUILD_REFRESH_TIME_DONATION_BONUS_ACK& message) {
    MyGuild::GuildMemberContainer().Upsert(message.MemberInfo());
}

// Gifts

void OnRecvHandle::GS_GUILD_GIFT_NFY(const proto::GS_GUILD_GIFT_NFY& message) {
    MyGuild::SetGifts(message.Gift());
}
void OnRecvHandle::GS_GUILD_OLD_GIFT_ACK(const proto::GS_GUILD_OLD_GIFT_ACK& message) {
    MyGuild::GuildGiftContainer().Upsert(message.Gifts());
}
void OnRecvHandle::GS_GUILD_GIFT_DELETE_ACK(const proto::GS_GUILD_GIFT_DELETE_ACK& message) {
    // The answer holds only the IDs of the deleted gifts, which are converted to ObjID for the
    // container.
    MyGuild::GuildGiftContainer().ModifyRemovedList(Taken<std::vector<ObjID>>(message.DeleteGiftID()));
}

// The gift box, and the rewards that the player can still take from it

static void SetGiftBoxCount(std::int64_t count) {
    MyGuild::GuildMemberContainer().ModifyMyGiftBox(&GuildMemberObj::GiftBoxCount, count);
}
void OnRecvHandle::GS_GUILD_GIFT_REWARD_NFY(const proto::GS_GUILD_GIFT_REWARD_NFY& message) {
    SetGiftBoxCount(message.GiftRewardCount());
}
void OnRecvHandle::GS_GUILD_GIFTBOX_NFY(const proto::GS_GUILD_GIFTBOX_NFY& message) {
    // The box belongs to the whole guild, while the count on the next line is the player's own.
    // The two are stored in different containers.
    MyGuild::GuildGiftContainer().SetGuildGiftBox(message.GiftBox());
    SetGiftBoxCount(message.GiftRewardCount());
}
void OnRecvHandle::GS_GUILD_GIFT_REWARD_ACK(const proto::GS_GUILD_GIFT_REWARD_ACK& message) {
    // IDs and rewards are parallel lists paired by index. The shorter one sets the limit, so 3 IDs
    // with 2 rewards give 2 pairs and no read beyond the end.
    const std::size_t count = std::min(message.GiftID().size(), message.RewardItem().size());
    for (std::size_t i = 0; i < count; ++i) {
        MyGuild::GuildGiftContainer().ModifyRewardList(message.GiftID()[i], message.RewardItem()[i]);
    }
    SetGiftBoxCount(message.GiftBoxCount());
}
void OnRecvHandle::GS_GUILD_USE_BULLET_POINT_ACK(const proto::GS_GUILD_USE_BULLET_POINT_ACK& message) {
    MyGuild::GuildGiftContainer().SetGuildGiftBox(message.GiftBox());
    SetGiftBoxCount(message.GiftBoxCount());
    // The points are stored before the event is raised, so that a listener reads box, count and
    // points from the same answer.
    MyGuild::GuildMemberContainer().ModifyMyGiftBox(&GuildMemberObj::GiftBoxBulletPoint, message.GiftBoxBulletPoint());
    Raise(GameEvent::ID::UPDATE_DATA_BASE_INFO_GUILD_GIFTBOX);
}
void OnRecvHandle::GS_GUILD_GIFTBOX_REWARD_ACK(const proto::GS_GUILD_GIFTBOX_REWARD_ACK& message) {
    SetGiftBoxCount(message.GiftBoxCount());
}

// Support

void OnRecvHandle::GS_GUILD_SUPPORT_ASSET_NFY(const proto::GS_GUILD_SUPPORT_ASSET_NFY& message) {
    MyGuild::GuildSupportAssetContainer().Upsert(message.SupportAsset());
}
void OnRecvHandle::GS_GUILD_SUPPORT_ASSET_ASSIGN_ACK(const proto::GS_GUILD_SUPPORT_ASSET_ASSIGN_ACK& message) {
    const auto* const support = message.GuildSupportAsset();
    if (!support) return;
    MyGuild::GuildSupportAssetContainer().Upsert(*support);
    // Names the member who sent the support, since the player collects what another has given.
    ToastMessage::Show(Util::TextFormat("GUILD_MESSAGE_GET_SUPPORT_RESOURCES",
                                        Util::MakeTextNameTagOnly(Taken<std::string>(support->SenderName()))));
    DATA_BASE_INFO_GUILD_SUPPORT_ASSIGN assigned{support->SupportID(), {}};
    for (const ObjID asset : support->Assets()) {
        // Each asset is listed once, in the order of its first appearance. An equal ObjID that
        // comes again is dropped, so A, B, A becomes A, B.
        if (std::ranges::count(assigned.listAssignAsset, asset) == 0) assigned.listAssignAsset.push_back(asset);
    }
    Raise(assigned);
}

// Daily refreshes

void OnRecvHandle::GS_GUILD_REFRESH_TIME_MARKET_ACK(const proto::GS_GUILD_REFRESH_TIME_MARKET_ACK& message) {
    // The answer brings the market as one of the user's buildings. It is stored first, because the
    // refresh event makes the windows read it again.
    User::BuildingContainer().Upsert(message.Building());
    Raise(GameEvent::ID::UI_MARKET_REFRESH);
}
void OnRecvHandle::GS_GUILD_REFRESH_JOIN_MOVE_ACK(const proto::GS_GUILD_REFRESH_JOIN_MOVE_ACK& message) {
    Store(message.Asset());
}

}  // namespace game
