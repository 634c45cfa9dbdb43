// Gifts for all members of the player's guild, or for himself alone; and the gift box that the guild fills together.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "events/GameEvent.h"
#include "model/guild/TGuildContainer.h"

namespace game {
namespace proto {
struct INFO_GUILD_GIFT;
struct INFO_GUILD_GIFTBOX;
}  // namespace proto

struct GuildGiftObj {
    explicit GuildGiftObj(const ObjID& id, int order = 0) : MyObjID(id), Order(order) {}
    void SetData(const proto::INFO_GUILD_GIFT& record);

    GIFT_TYPE Type() const;  // which tab it is in; none without a row
    bool IsExpired() const;
    bool IsRemove() const;  // the player has deleted it, or it is somebody else's
    bool CanReceive() const { return !IsExpired() && !IsRemove() && !RewardFlag; }

    const ObjID MyObjID;
    const int Order;  // in which they came
    std::int64_t GuildID = 0;
    std::int64_t Date = 0;          // when it was given, in seconds of game time
    std::int64_t DateRealTime = 0;  // the same in seconds since 1970
    std::string SenderName;
    std::uint64_t SenderPotraitID = 0;
    ObjID RewardItem;  // what the player got
    bool RewardFlag = false, HideFlag = false;
    bool IsFromAlliance = false;
    std::string PackageName;          // what somebody bought, who so gave it
    std::int32_t value = 0;           // with its kind, the row
    std::vector<std::string> Params;  // of its text
    std::vector<std::int32_t> TextkeyIndex;
    std::int64_t OwnerID = 0;  // of a personal one
};

struct GuildGiftBox {
    std::int64_t KIND = 0, Level = 0, Exp = 0, DamagePoint = 0;
};

struct DATA_BASE_INFO_GUILD_GIFT {  // of a batch, the last new one
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_GIFT;
    Ptr<const GuildGiftObj> data;
};

class GuildGiftContainer final
    : public TGuildContainer<GuildGiftContainer, ObjID, GuildGiftObj, DATA_BASE_INFO_GUILD_GIFT> {
public:
    using Gift = Ptr<const GuildGiftObj>;
    static ObjID ExportObjID(const proto::INFO_GUILD_GIFT& record);
    Ptr<GuildGiftObj> CreateBaseObj(const ObjID& id, const proto::INFO_GUILD_GIFT& record);

    std::vector<Gift> GetGifts(GIFT_TYPE type) const;  // in the order in which they came
    int GetCountCurrGiftCount() const;                 // not claimed, deleted ones too
    int GetReceivedGiftCount() const;
    int CanReceiveGiftCount(GIFT_TYPE type) const;

    void ModifyRewardList(const ObjID& gift, const ObjID& item);  // claimed
    void ModifyRemovedList(const std::vector<ObjID>& gifts);      // deleted

    const std::optional<GuildGiftBox>& GiftBox() const { return m_giftBox; }
    void SetGuildGiftBox(const proto::INFO_GUILD_GIFTBOX* record);
    std::int64_t GetGiftBoxDamagePoint() const { return m_giftBox ? m_giftBox->DamagePoint : 0; }

private:
    void OnPreProcessData(const ObjID& id, DATA_BASE_INFO_GUILD_GIFT* event) override;
    void OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<GuildGiftObj>& gift,
                           DATA_BASE_INFO_GUILD_GIFT* event) override;

    std::optional<GuildGiftBox> m_giftBox;
    int m_created = 0;
    bool m_isNew = false;  // the gift that is taken
};

}  // namespace game
