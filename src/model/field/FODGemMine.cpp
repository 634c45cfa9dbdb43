/*
 * Takes a gem mine's guild, place and harvest time from server records, and tells from the fill
 * level whether its icon is shown.
 */
#include "model/field/FODGemMine.h"

#include "net/messages/Take.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "net/proto/INFO_SIMPLE.h"

namespace game {

FODGemMine::FODGemMine(const ObjID& id) : FieldObjectData(id), GemMineStock(id.KIND()) {
    const auto* const row = Row();
    if (!row) return;
    Name = row->Name;
    Level = row->Level;
}

void FODGemMine::SetData(const proto::INFO_SIMPLE_GAMEOBJECT& record) {
    FieldObjectData::SetData(record);
    if (const auto* const mine = record.Description<proto::INFO_SIMPLE_DESC_GEM_MINE>()) {
        Take(GuildID, mine->GuildID());
        Take(GuildNick, mine->GuildNick());
        Take(PositionKIND, mine->PositionKIND());
        Take(BuildingHarvestTime, mine->HarvestTime());
    }
    // Built after the description is read, so that the owner follows the guild number just taken.
    OwnerID = ObjID(EnumCategory::Guild, 0, GuildID);
    SetHarvestTime(BuildingHarvestTime);
}
void FODGemMine::SetData(const proto::INFO_GAMEOBJECT& record) {
    FieldObjectData::SetData(record);
    const auto* const described = record.Description<proto::INFO_GAMEOBJECT_DESC_GEM_MINE>();
    const auto& mine = OrEmpty(described);
    // Without a description, the level stays as it was, such as the one the constructor took from
    // the table.
    if (described) Take(Level, mine.LV());
    Take(GuildID, mine.GuildID());
    Take(GuildNick, mine.GuildNick());
    Take(PositionKIND, mine.Pos());
    SetHarvestTime(mine.HavestTime());
}

std::int64_t FODGemMine::GetHeadUpDisplayRate() const {
    return Row() ? Row()->HeadUpDisplayRate : 0;
}
bool FODGemMine::CheckShowHarvestIcon() const {
    // With a rate of 5000, the icon appears once the mine is half full; with a rate of 0, or
    // without a row, it is shown at any fill level.
    return GetHeadUpDisplayRate() < 1 || IsFilled(GetHeadUpDisplayRate());
}

}  // namespace game
