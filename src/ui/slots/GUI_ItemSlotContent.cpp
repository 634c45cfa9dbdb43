// What an item slot shows for each kind of content.
#include "core/EnumNames.h"
#include "core/QDebug.h"
#include "data/loading/QdtManager.h"
#include "data/rows/ItemAmount.h"
#include "data/shown/Amount.h"
#include "data/shown/NameTag.h"
#include "data/tables/CLIENT_ACCELERATOR_INFO.h"
#include "data/tables/CLIENT_ITEM_EQUIP_INFO.h"
#include "data/tables/CLIENT_ITEM_INFO.h"
#include "data/tables/CLIENT_PACKAGE_INFO.h"
#include "data/tables/CLIENT_RESOURCE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_AWAKEN_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_SET_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_SELECTREWARD_INFO.h"
#include "data/tables/COMMON_TREASURE_INFO.h"
#include "model/User.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/InventoryContainer.h"
#include "ui/slots/GUI_ItemSlot.h"
#include "ui/slots/TileContent.h"

namespace game {

// Pictures are views into table rows or literals and are not copied, so a tile is meant to be
// drawn at once. The texts are built for the tile and owned by it. A field left out by a maker
// stays empty, and Draw still writes it.
struct Tile {
    std::string_view icon, icon02, gradeBackground;
    std::string count, buffText;  // hidden when empty
    std::string unitTier;
    bool selected = false;  // the frame; without a picture it marks an empty tile
};

static std::string Amount(std::int64_t count) {
    return Util::MakeAmountString(count, {.fullset = true});
}
// Exactly 0 gives an empty text, which Draw hides. Resources, packages and gems use Amount
// instead, so a 0 is written out there.
static std::string AmountAboveZero(std::int64_t count) {
    return count == 0 ? std::string() : Amount(count);
}

// Makes a tile from the table row of a kind. A missing row is logged.
template <class TTable, class Kind, class MakeTile>
static std::optional<Tile> FromRow(std::string_view maker, Kind kind, const MakeTile& makeTile) {
    const auto& table = TTable::Instance();
    const auto key = static_cast<std::int64_t>(kind);
    // The lookup is chosen at compile time: a table that offers GetDEFAULT is asked through it,
    // any other through GetTABLE. Both get the kind as a plain number, while the log line below
    // gets it in its own type, such as EnumResourcePoint.
    const auto* const row = [&] {
        if constexpr (requires { table.GetDEFAULT(key); }) {
            return table.GetDEFAULT(key);
        } else {
            return table.GetTABLE(key);
        }
    }();
    // The maker runs only on a row that was found, so it needs no null check. Without a row the
    // result is nullopt, which GUI_ItemSlot::Make turns into an empty tile.
    if (row) return makeTile(*row);
    QDebug::LogError("{0}() - KIND : {1} 아이템이 {2} 에 존재하지 않습니다.", maker, kind, table.Name());
    return std::nullopt;
}

// Follows the item's first property to a unit and takes the tier from that unit's row. An item
// without a row or properties, a property that is no unit, a hero, or a unit without a row all end
// in tier 0, so a sprite key always results.
static std::string UnitTier(std::int64_t itemKind) {
    const auto* const item = COMMON_ITEM_INFO::Instance().GetTABLE(itemKind);
    const ObjID unit = item && !item->Properties.empty() ? item->Properties[0] : ObjID();
    const bool known = unit.IsUnit() && unit.Category() != EnumCategory::Hero;
    const auto* const row = known ? QdtManager::GetQDTUnit<IQDTIdentity>(unit) : nullptr;
    return *Format("SPR_UNIT_ITEM_TIER_{0:D2}", row ? row->GetTier() : 0);
}

// Unit cards and hero pieces show how many of them the player has.
static std::optional<Tile> ItemTile(const ObjID& id, std::int64_t count, EnumItemType type) {
    const auto kind = static_cast<std::int64_t>(id.KIND());
    const bool card = type == EnumItemType::PIECE || type == EnumItemType::UNIT;
    // For cards the count passed in is ignored. With a count of 5 and 2 held, a PIECE shows 2; any
    // other item type shows 5.
    const std::int64_t held = card ? User::InventoryContainer().GetItemCount(id.ContentID()) : 0;
    return FromRow<CLIENT_ITEM_INFO>("MakeItem", kind, [&](const auto& row) {
        Tile tile{.icon = row.SpritePortraitKey, .count = AmountAboveZero(card ? held : count)};
        // A card the player has none of keeps only its portrait: the count of 0 is empty, and
        // grade background and use text stay unset. Other items get both whatever their count.
        if (!card || held > 0) {
            tile.gradeBackground = row.ITEM_ICON_BG;
            tile.buffText = Util::MakeItemUseAmounString(kind);
        }
        // Set even when no card is held, so the tier can be seen before the first one is won.
        if (type == EnumItemType::UNIT) tile.unitTier = UnitTier(kind);
        return tile;
    });
}

static std::optional<Tile> TileOf(const ObjID& id, std::int64_t count, EnumItemType type) {
    const auto kind = static_cast<std::int64_t>(id.KIND());
    // Equipment never reaches this switch from Make, which handles it earlier. A category without
    // a case gives nullopt with no log line, unlike a missing row.
    switch (id.Category()) {
        case EnumCategory::Item:
            return ItemTile(id, count, type);
        case EnumCategory::Coupon:
            return FromRow<CLIENT_ITEM_INFO>("MakeItem", kind, [&](const auto& row) {
                return Tile{.icon = row.SpritePortraitKey, .count = Amount(1)};  // each coupon is listed by itself
            });
        case EnumCategory::Resource:
            return FromRow<CLIENT_RESOURCE_INFO>(
                "MakeResource", static_cast<EnumResourcePoint>(kind),
                [&](const auto& row) { return Tile{.icon = row.SpritePortraitKey, .count = Amount(count)}; });
        case EnumCategory::Accelerator:
            return FromRow<CLIENT_ACCELERATOR_INFO>(
                "MakeAccelerator", static_cast<EnumAcceleration>(kind),
                [&](const auto& row) { return Tile{.icon = row.SpritePortraitKey, .count = Amount(count)}; });
        case EnumCategory::Package:
        case EnumCategory::UnPackage:
            return FromRow<CLIENT_PACKAGE_INFO>("MakePackage", kind, [&](const auto& row) {
                return Tile{.icon = row.SpritePortraitKey, .gradeBackground = row.ITEM_ICON_BG, .count = Amount(count)};
            });
        case EnumCategory::Treasure:
        case EnumCategory::Element:
            return FromRow<COMMON_TREASURE_INFO>("MakeElement", kind, [&](const auto& row) {
                // The picture goes into the second icon and the first stays empty. The count is
                // written as plain digits, not through Amount, so 0 appears as "0".
                return Tile{.icon02 = row.IconSpriteKey, .count = std::to_string(count)};
            });
        case EnumCategory::SelectReward:
            return FromRow<COMMON_SELECTREWARD_INFO>("MakeElement", kind, [&](const auto& row) {
                return Tile{.icon = row.IconSpriteKey, .count = std::to_string(count)};
            });
        case EnumCategory::Hero:
            // No count is set, so the number is hidden for heroes whatever the caller passes.
            return FromRow<COMMON_HERO_INFO>("MakeHero", kind,
                                             [&](const auto& row) { return Tile{.icon = row.PortraitSpriteKey}; });
        case EnumCategory::Gem:
            // Needs no table row, so this case cannot fail.
            return Tile{.icon = "SPR_REQUIERMENT_DIAMOND", .count = Amount(count)};
        case EnumCategory::IsleResource:  // a gold mine, with its level
            // Value1 is the level. Level 1 takes the first picture and every other value the
            // second, while the text is made from the level itself.
            return Tile{.icon = id.Value1() == 1 ? "SPR_ICON_GOLDMINE_LV01" : "SPR_ICON_GOLDMINE_LV02",
                        .buffText = Util::GetTextLevel(id.Value1())};
        default:
            return std::nullopt;
    }
}

// Keeps the shown id on the slot's own object. The component is reused when the slot is filled
// again, so it holds the latest content only.
static void Tell(const GUI_ItemSlot& slot, const ObjID& content) {
    slot.object().getOrAdd<TileContent>().id = content;
}
// Writes every field, also the empty ones, because slots are reused and would otherwise keep parts
// of their previous content. The new, first and detail marks are not part of a tile; each caller
// sets them after this.
static void Draw(GUI_ItemSlot& slot, const Tile& tile) {
    slot.SetIcon(true, tile.icon);
    slot.SetIcon02(true, tile.icon02);
    slot.SetGradeBackgroundSprite(tile.gradeBackground);
    slot.SetUnitTierSprite(tile.unitTier);
    slot.SetCount(!tile.count.empty(), tile.count);
    slot.SetBuffText(!tile.buffText.empty(), tile.buffText);
    slot.SetTimeInfoText(false);
    slot.SetSelected(tile.selected);
}

void GUI_ItemSlot::Make(const ObjID& id, const ItemSlotOptions& options) {
    const EnumCategory category = id.Category();
    if (category == EnumCategory::Equipment) return MakeEquipment(id, options.big, options.newItem);
    // Without an explicit count the id's own Value1 is used. An explicit 0 counts as given and is
    // not replaced.
    const auto tile = TileOf(id, options.count.value_or(id.Value1()), options.itemType);
    if (!tile) return MakeEmpty();
    const bool isItem = category == EnumCategory::Item;
    const bool isPiece = isItem && options.itemType == EnumItemType::PIECE;
    // The look has to be active before anything is written. When it can't be activated, neither
    // the stored id nor the widgets are changed below.
    if (!TrySetActivateSlot(isPiece ? UIType::HERO_PIECE : UIType::ITEM)) return;
    Tell(*this, id);
    Draw(*this, *tile);
    // Amounts and coupons never carry the new mark, even if the caller asks for it. The first mark
    // and the detail view are for items alone.
    const bool isAmount = category == EnumCategory::Resource || category == EnumCategory::Accelerator;
    SetNewMark(options.newItem && !isAmount && category != EnumCategory::Coupon);
    SetFirstMark(options.firstItem && isItem);
    SetDetailView(options.detailView && isItem);
}

// Shows what the player holds: a count set by the caller is overwritten, which is why the options
// are taken by value. Equipment is counted in its own container.
void GUI_ItemSlot::Make(std::uint64_t contentID, ItemSlotOptions options) {
    const ObjID id(contentID);
    options.count = id.Category() == EnumCategory::Equipment
                        ? User::EquipInventoryContainer().GetEquipmentCount(contentID)
                        : User::InventoryContainer().GetItemCount(contentID);
    Make(id, options);
}

void GUI_ItemSlot::MakeItem(std::string_view spriteKey, bool firstItem) {
    if (!TrySetActivateSlot(UIType::ITEM)) return;
    // An empty id clears the content of an earlier Make, so the slot no longer reports something
    // it doesn't show.
    Tell(*this, {});
    Draw(*this, {.icon = spriteKey, .selected = true});
    SetNewMark(false);
    SetFirstMark(firstItem);
    SetDetailView(false);
}
void GUI_ItemSlot::MakeEmpty() {
    MakeItem("");
}

// Equipment

ItemSlotEquipment ItemSlotEquipment::Of(const ObjID& id) {
    // Level -1 stands for a piece the player does not hold; MakeEquipment then shows the kind
    // without a level. Experience is taken over for commander equipment only.
    ItemSlotEquipment equipment{.KIND = static_cast<std::int64_t>(id.KIND()), .level = -1};
    if (const auto held = User::EquipInventoryContainer().GetData(id)) {
        equipment.level = held->Level;
        equipment.exp = held->IsCommanderEquip ? held->Exp : 0;
        equipment.awakenLv = held->AwakenLv;
        equipment.locked = held->Locked;
    }
    return equipment;
}

void GUI_ItemSlot::MakeEquipment(const ItemSlotEquipment& equipment, bool big, bool newItem) {
    const std::int64_t kind = equipment.KIND, level = equipment.level;
    const auto& table = COMMON_ITEM_EQUIP_INFO::Instance();
    // With level -1 the first row of the kind supplies tier and set; otherwise the row must match
    // kind and level exactly. Both this row and the picture are checked before the slot is
    // touched, so a failure gives a clean empty tile.
    const auto* const row = level < 0 ? table.GetCollectTABLE(kind).First() : table.GetTABLE(kind, level);
    if (!row) {
        QDebug::LogError(
            "MakeEquipment() - KIND : {0}, Level : {1} 아이템이 COMMON_ITEM_EQUIP_INFO 에 존재하지 않습니다.", kind,
            level);
        return MakeEmpty();
    }
    const auto& looks = CLIENT_ITEM_EQUIP_INFO::Instance();
    // The picture depends on the kind alone, not on the level. A row with an empty portrait key is
    // treated like a missing one.
    const auto* const picture = looks.GetCollectTABLE(kind).First();
    if (!picture || picture->SpritePortraitKey.empty()) {
        QDebug::LogError(
            "MakeEquipment() - KIND : {0}, heroKIND : {1} 아이템이 CLIENT_ITEM_EQUIP_INFO 에 존재하지 않습니다.", kind,
            0);
        return MakeEmpty();
    }
    if (!TrySetActivateSlot(big ? UIType::EQUIP_BIG : UIType::EQUIP_NORMAL)) return;
    // The id is rebuilt from the kind, so it names the kind of equipment and not the held piece.
    Tell(*this, ObjID(EnumCategory::Equipment, kind));

    const bool ofCommander = row->IsCommanderEquip(), isMaxLevel = table.IsMaxLevel(kind, level);
    std::string_view background, tierIcon, setIcon;
    // Commander equipment takes its background from the level and adds tier and set icons. Hero
    // equipment takes its background from the tier and has neither icon. A missing look row just
    // leaves its key empty.
    if (ofCommander) {
        const auto* const tier = looks.GetCOMMANDERTIER(row->Tier);
        const auto* const set = COMMON_ITEM_EQUIP_SET_INFO::Instance().GetSETGROUP(row->SetGroup);
        const auto* const look = looks.GetCOMMANDERLV(level);
        if (tier) tierIcon = picture->IsSpecialEquip != 0 ? tier->IconSpriteKey2 : tier->IconSpriteKey;
        if (set) setIcon = set->IconSpriteKey;
        if (look) background = look->BGSpriteKey;
    } else if (const auto* const tier = looks.GetHEROTIER(row->Tier)) {
        background = tier->BGSpriteKey;
    }
    SetIcon(true, picture->SpritePortraitKey);
    SetBackGround(true, background);
    SetTiers(ofCommander, tierIcon);
    SetSetGroupIcon(ofCommander, setIcon);
    // Level 0 is still shown; only -1 hides the label, and commander equipment never has it.
    SetLevel(!ofCommander && level >= 0, level);
    if (isMaxLevel) SetMaxLevel();
    // Fully awake means there is no row for the next step. With rows up to 5, level 4 finds row 5
    // and is not full, while level 5 finds none and is. Kinds with AwakenKind 0 can't awaken and
    // never count as full.
    const bool fullyAwake =
        row->AwakenKind != 0 && !COMMON_ITEM_EQUIP_AWAKEN_INFO::Instance().GetTABLE(kind, equipment.awakenLv + 1);
    SetAwaken(equipment.awakenLv > 0, fullyAwake, equipment.awakenLv);
    // The EXPMAX check also guards the division below. 150 of 600 fills the bar to 0.25; the casts
    // keep the integers from dividing to 0.
    const bool growing = ofCommander && equipment.exp > 0 && row->EXPMAX > 0 && !isMaxLevel;
    SetProgressBar(growing, growing ? static_cast<float>(equipment.exp) / static_cast<float>(row->EXPMAX) : 0);
    SetEquipLock(equipment.locked);
    SetNewMark(newItem);
    // Clears marks that an earlier use of the slot may have left.
    SetBetter(false);
    SetSelected(false);
}

}  // namespace game
