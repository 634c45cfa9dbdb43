// The gem mines on the field map that the player's guild holds. Each grants the guild the buffs of its position.
#pragma once
#include "events/GameEvent.h"
#include "model/field/GemMineStock.h"
#include "model/guild/TGuildContainer.h"

namespace game {
namespace proto {
struct INFO_GUILD_MINE;
}

struct GuildGemMineObj : GemMineStock {
    explicit GuildGemMineObj(const ObjID& id) : GemMineStock(id.KIND()), MyObjID(id) {}
    void SetData(const proto::INFO_GUILD_MINE& record);
    bool Expired() const { return GuildID.DatabaseID() != MyGuild::GuildID().DatabaseID(); }
    bool CheckShowHarvestIcon() const { return GetCurrentHarvestValue() >= 20; }
    bool CheckShowNewMark() const;  // full enough to be worth harvesting

    const ObjID MyObjID;
    ObjID GuildID;
    std::int32_t PosX = 0, PosY = 0;
    std::int32_t PositionKIND = 0;
};

struct DATA_BASE_INFO_GUILD_GEM_MINE {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_GEM_MINE;
};

class GuildGemMineContainer final
    : public TGuildContainer<GuildGemMineContainer, ObjID, GuildGemMineObj, DATA_BASE_INFO_GUILD_GEM_MINE> {
public:
    static ObjID ExportObjID(const proto::INFO_GUILD_MINE& record);
    std::int64_t GetMaxGainForHour() const;  // of all mines together
    std::int64_t GetHarvestableCount() const;

private:
    void OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<GuildGemMineObj>& mine,
                           DATA_BASE_INFO_GUILD_GEM_MINE* event) override;
};

}  // namespace game
