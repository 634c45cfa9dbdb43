// Gifts to all members of the player's guild or to the player alone, and the gift box that the guild fills together.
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

    GIFT_TYPE Type() const;  // the tab that shows the gift; TYPE_NONE without a row in the table
    bool IsExpired() const;
    bool IsRemove() const;  // the player has deleted the gift, or it is meant for somebody else
    bool CanReceive() const { return !IsExpired() && !IsRemove() && !RewardFlag; }

    const ObjID MyObjID;
    const int Order;  // order of arrival
    std::int64_t GuildID = 0;
    std::int64_t Date = 0;          // when it was given, in seconds of game time
    std::int64_t DateRealTime = 0;  // the same in seconds since 1970
    std::string SenderName;
    std::uint64_t SenderPotraitID = 0;
    ObjID RewardItem;  // what the player received
    bool RewardFlag = false, HideFlag = false;
    bool IsFromAlliance = false;
    std::string PackageName;          // the package whose purchase brought the gift
    std::int32_t value = 0;           // together with the gift's kind, this selects its row
    std::vector<std::string> Params;  // of the gift's text
    std::vector<std::int32_t> TextkeyIndex;
    std::int64_t OwnerID = 0;  // whom a personal gift is for
};

struct GuildGiftBox {
    std::int64_t KIND = 0, Level = 0, Exp = 0, DamagePoint = 0;
};

struct DATA_BASE_INFO_GUILD_GIFT {  // describes the last new gift of a batch
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_GIFT;
    Ptr<const GuildGiftObj> data;
};

class GuildGiftContainer final
    : public TGuildContainer<GuildGiftContainer, ObjID, GuildGiftObj, DATA_BASE_INFO_GUILD_GIFT> {
public:
    using Gift = Ptr<const GuildGiftObj>;
    static ObjID ExportObjID(const proto::INFO_GUILD_GIFT& record);
    Ptr<GuildGiftObj> CreateBaseObj(const ObjID& id, const proto::INFO_GUILD_GIFT& record);

    std::vector<Gift> GetGifts(GIFT_TYPE type) const;  // in order of arrival
    int GetCountCurrGiftCount() const;                 // gifts that aren't claimed yet, including deleted ones
    int GetReceivedGiftCount() const;
    int CanReceiveGiftCount(GIFT_TYPE type) const;

    void ModifyRewardList(const ObjID& gift, const ObjID& item);  // marks the gift as claimed
    void ModifyRemovedList(const std::vector<ObjID>& gifts);      // marks the gifts as deleted

    const std::optional<GuildGiftBox>& GiftBox() const { return m_giftBox; }
    void SetGuildGiftBox(const proto::INFO_GUILD_GIFTBOX* record);
    std::int64_t GetGiftBoxDamagePoint() const { return m_giftBox ? m_giftBox->DamagePoint : 0; }

private:
    void OnPreProcessData(const ObjID& id, DATA_BASE_INFO_GUILD_GIFT* event) override;
    void OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<GuildGiftObj>& gift,
                           DATA_BASE_INFO_GUILD_GIFT* event) override;

    std::optional<GuildGiftBox> m_giftBox;
    int m_created = 0;
    bool m_isNew = false;  // whether the gift that is being stored was unknown before
};

}  // namespace game
