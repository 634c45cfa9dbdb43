// What the player's guild gathers, researches and gives to its members.
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "events/UIEvents.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Raise.h"
#include "handlers/Store.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/guild/GuildAssetTaxContainer.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"
#include "net/messages/Take.h"
#include "net/proto/GS_GUILD.h"
#include "pending/NotBuilt.h"
#include "ui/messages/ToastMessage.h"
#include "world/SoundManager.h"

namespace game {

// Tax

void OnRecvHandle::GS_GUILD_TAX_DISTRIBUTE_NFY(const proto::GS_GUILD_TAX_DISTRIBUTE_NFY&) {
    ToastMessage::Show(Util::Text("COMMON_SYSTEM_MESSAGE_TAX_SEND_COMPLETE"));
}
void OnRecvHandle::GS_GUILD_TAX_NFY(const proto::GS_GUILD_TAX_NFY& message) {
    auto& taxes = MyGuild::GuildAssetTaxContainer();
    std::int64_t before = 0;
    bool wasHandedOut = false;  // what was gathered of a resource has become nothing
    taxes.Upsert(message.Asset(), [&](eObjContainerProcess step, std::uint64_t id, const Ptr<GuildAssetTaxObj>& tax) {
        if (step == eObjContainerProcess::PreProcess) {
            const auto known = taxes.GetData(id);
            before = known ? known->CurrTax : 0;
        } else if (step == eObjContainerProcess::PostUpserted) {
            wasHandedOut |= before != 0 && tax->CurrTax == 0;
        }
    });
    if (wasHandedOut) ToastMessage::Show(Util::Text("COMMON_SYSTEM_MESSAGE_TAX_SEND_COMPLETE"));
}
void OnRecvHandle::GS_GUILD_TAX_REWARD_NFY(const proto::GS_GUILD_TAX_REWARD_NFY& message) {
    UI_SHOW_GUILD_TAX_GAIN_EFFECT gain{.TargetOID = message.GameObjID()};
    for (const ObjID reward : message.Rewards()) {
        gain.dicTax[static_cast<EnumResourcePoint>(reward.KIND())] += reward.Value1();
    }
    Raise(gain);
}

// Research

void OnRecvHandle::GS_GUILD_RESEARCH_CONTRIBUTE_ACK(const proto::GS_GUILD_RESEARCH_CONTRIBUTE_ACK& message) {
    MyGuild::GuildMemberContainer().Upsert(message.GuildMember());
    NotBuilt("GuildResearchContainer");
    const auto* const gift =
        message.PackageKIND() > 0 ? COMMON_PACKAGE_INFO::Instance().GetTABLE(message.PackageKIND()) : nullptr;
    if (gift) ToastMessage::Show(Util::TextFormat("GUILD_MESSAGE_GET_CONTRIBUTE_GIFT", Util::Text(gift->Name)));
    SoundManager::Play_SFX("sfx_ui_resource_acquisition");
}
void OnRecvHandle::GS_GUILD_RESEARCH_CONTRIBUTE_GOLD_ACK(const proto::GS_GUILD_RESEARCH_CONTRIBUTE_GOLD_ACK& message) {
    MyGuild::GuildMemberContainer().Upsert(message.GuildMember());
    NotBuilt("GuildResearchContainer");
    SoundManager::Play_SFX("sfx_ui_resource_acquisition");
}
void OnRecvHandle::GS_GUILD_REFRESH_TIME_DONATION_BONUS_ACK(
    const proto::GS_GUILD_REFRESH_TIME_DONATION_BONUS_ACK& message) {
    MyGuild::GuildMemberContainer().Upsert(message.MemberInfo());
}

// The gift box: what the player has left in it

static void SetGiftBoxCount(std::int64_t count) {
    MyGuild::GuildMemberContainer().ModifyMyGiftBox(&GuildMemberObj::GiftBoxCount, count);
}
void OnRecvHandle::GS_GUILD_GIFT_REWARD_NFY(const proto::GS_GUILD_GIFT_REWARD_NFY& message) {
    SetGiftBoxCount(message.GiftRewardCount());
}
void OnRecvHandle::GS_GUILD_GIFTBOX_NFY(const proto::GS_GUILD_GIFTBOX_NFY& message) {
    NotBuilt("GuildGiftContainer::SetGuildGiftBox");
    SetGiftBoxCount(message.GiftRewardCount());
}
void OnRecvHandle::GS_GUILD_GIFT_REWARD_ACK(const proto::GS_GUILD_GIFT_REWARD_ACK& message) {
    NotBuilt("GuildGiftContainer::ModifyRewardList");
    SetGiftBoxCount(message.GiftBoxCount());
}
void OnRecvHandle::GS_GUILD_USE_BULLET_POINT_ACK(const proto::GS_GUILD_USE_BULLET_POINT_ACK& message) {
    NotBuilt("GuildGiftContainer::SetGuildGiftBox");
    SetGiftBoxCount(message.GiftBoxCount());
    MyGuild::GuildMemberContainer().ModifyMyGiftBox(&GuildMemberObj::GiftBoxBulletPoint, message.GiftBoxBulletPoint());
    Raise(GameEvent::ID::UPDATE_DATA_BASE_INFO_GUILD_GIFTBOX);
}
void OnRecvHandle::GS_GUILD_GIFTBOX_REWARD_ACK(const proto::GS_GUILD_GIFTBOX_REWARD_ACK& message) {
    SetGiftBoxCount(message.GiftBoxCount());
}

// What a new day brings

void OnRecvHandle::GS_GUILD_REFRESH_TIME_MARKET_ACK(const proto::GS_GUILD_REFRESH_TIME_MARKET_ACK& message) {
    User::BuildingContainer().Upsert(message.Building());
    Raise(GameEvent::ID::UI_MARKET_REFRESH);
}
void OnRecvHandle::GS_GUILD_REFRESH_JOIN_MOVE_ACK(const proto::GS_GUILD_REFRESH_JOIN_MOVE_ACK& message) {
    Store(message.Asset());
}

}  // namespace game
