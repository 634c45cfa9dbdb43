/*
 * Keeps the player's items, packages and treasures as the server reports them, and works out what
 * each batch changed. Records go through SetData into an ItemObj. Around the storing,
 * OnPreProcessData notes the earlier counts, OnPostProcessData grants buffs and queues jobs, and
 * AllowDispatchEvent writes the differences into the event. Queries read the same objects, through
 * an index where there is one and by scanning otherwise. Counts and buffs also depend on the
 * player's timed tasks.
 */
#include "model/items/InventoryContainer.h"

#include <algorithm>
#include <cstdlib>

#include "core/content/ObjIDAnalyzer.h"
#include "core/events/Raise.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "data/tables/COMMON_TREASURE_INFO.h"
#include "events/jobs/HeroJobs.h"
#include "events/jobs/RewardJobs.h"
#include "model/User.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/events/SeasonPassHistoryContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/messages/Nested.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_ITEM.h"

namespace game {
template class TDefaultObjContainer<InventoryContainer, ObjID, ItemObj, DATA_BASE_INFO_ITEM>;

using Item = Ptr<const ItemObj>;

static const ItemRow* RowOf(const ObjID& id) {
    return id.Category() == EnumCategory::Item ? COMMON_ITEM_INFO::Instance().GetTABLE(id.KIND()) : nullptr;
}
static const auto* PackageOf(const ObjID& id) {
    const bool isPackage = id.Category() == EnumCategory::Package;
    return isPackage ? COMMON_PACKAGE_INFO::Instance().GetTABLE(static_cast<std::int64_t>(id.KIND())) : nullptr;
}

// The category decides in which format the description is read. If it is empty or can't be read,
// only the count changes; earlier times, level and elements stay.
void ItemObj::SetData(const proto::INFO_ITEM& record) {
    ServerCount = record.Count();
    if (record.Description().empty()) return;
    if (MyObjID.Category() != EnumCategory::Treasure) {
        const Nested<proto::INFO_ITEM_DESC_LIMITTIME> period(record.Description());
        if (!period) return;
        BeginTime = period->BeginTime();
        EndTime = period->EndTime();
        UTCBeginTime = period->UTCBeginTime();
        UTCEndTime = period->UTCEndTime();
    } else if (const Nested<proto::INFO_ITEM_DESC_TREASURE> treasure(record.Description()); treasure) {
        Take(Level, treasure->LV());
        CoolTime = treasure->CoolTime();
        BeginTime = treasure->BeginTime();
        EndTime = treasure->EndTime();
        Take(Elements, treasure->Elements());
    }
}
std::int64_t ItemObj::Count() const {
    // The server still counts an item that a task works on, so one is taken off: ServerCount 5
    // gives 4, and 1 gives 0 although Expired() is still false.
    return ServerCount - (User::UserTimedTaskManager().Contains(MyObjID) ? 1 : 0);
}
ObjID ItemObj::GetElement(std::uint64_t kind) const {
    const auto found = std::ranges::find(Elements, kind, &ObjID::KIND);
    return found == Elements.end() ? ObjID(EnumCategory::Element, kind) : *found;
}

// Equipment has a container of its own.
ObjID InventoryContainer::ExportObjID(const proto::INFO_ITEM& record) {
    const ObjID id = record.ItemID();
    return id.Category() == EnumCategory::Equipment ? ObjID() : id;
}
int InventoryContainer::Upsert(const ObjID& target, const proto::List<proto::INFO_ITEM>& items) {
    // AllowDispatchEvent copies m_target into the event, so it is set before storing and emptied
    // afterwards; otherwise the next plain Upsert would name the same target.
    m_target = target;
    const int changed = Upsert(items);
    m_target = {};
    return changed;
}
static bool IsFoundByContent(EnumCategory category) {
    return category == EnumCategory::Item || category == EnumCategory::Package;
}
// No value keeps the item out of m_byContent, which is why GetTreasure and TotalOf have to scan
// for other categories.
std::optional<std::uint64_t> InventoryContainer::ContentOf(const ItemObj& item) {
    return IsFoundByContent(item.MyObjID.Category()) ? std::optional(item.MyObjID.ContentID()) : std::nullopt;
}
std::vector<std::uint64_t> InventoryContainer::PropertiesOf(const ItemObj& item) {
    std::vector<std::uint64_t> properties;
    if (const ItemRow* const row = RowOf(item.MyObjID)) {
        for (const ObjID& property : row->Properties) properties.push_back(property.ContentID());
    } else if (const auto* const package = PackageOf(item.MyObjID)) {
        for (const ObjValue& property : package->Properties) properties.push_back(property.ContentID);
    }
    return properties;
}

// Queries

std::int64_t InventoryContainer::GetItemCount(std::uint64_t contentID) const {
    const Item item = GetItem(contentID);
    return item ? item->Count() : 0;
}
std::int64_t InventoryContainer::GetItemCount(const ObjID& id) const {
    const Item item = GetData(id);
    return item ? item->Count() : 0;
}
bool InventoryContainer::IsEnoughItem(std::uint64_t contentID, std::int64_t needAmount) const {
    const Item item = GetItem(contentID);
    // Needing 0 of an item the player doesn't have is still false, and so is a negative amount.
    return item && needAmount >= 0 && item->Count() >= needAmount;
}
bool InventoryContainer::IsEnoughPackageConsumeItem(const ObjID& package, int useCount) const {
    const auto* const row = Contains(package) ? PackageOf(package) : nullptr;
    // Value1 of a key is the amount for one opening: with 2 per package and a useCount of 3, 6
    // must be usable, and likewise for each other key.
    return !row || std::ranges::all_of(row->Consumptions, [&](const ObjID& key) {
        return GetItemCount(key.ContentID()) >= useCount * key.Value1();
    });
}
InventoryContainer::Index<std::vector<std::uint64_t>>::IDs InventoryContainer::GetItemIDsByProperty(
    std::uint64_t propertyContentID) const {
    return m_byProperty->GetValues(propertyContentID);
}
std::vector<Item> InventoryContainer::GetAllResourceItem(EnumResourcePoint resource) const {
    if (resource < EnumResourcePoint::Food || resource > EnumResourcePoint::Dollar) return {};
    return FindAll([&](const ItemObj& item) {
        const ItemRow* const row = RowOf(item.MyObjID);
        return row && row->Type == EnumItemType::RESOURCE && !row->Properties.empty() &&
               row->Properties.front().KIND() == static_cast<std::uint64_t>(resource);
    });
}
std::vector<Util::Accel_Consumption> InventoryContainer::GetAllAcceleration(EnumAcceleration kind,
                                                                            bool includeCommonItem) const {
    std::vector<Util::Accel_Consumption> accelerators;
    for (const auto& [id, item] : Repository()) {
        const ItemRow* const row = RowOf(id);
        if (!row || row->Type != EnumItemType::ACCELERATOR) continue;
        // The wanted kind is tried before Common, and the break after a hit keeps an item to one
        // entry even if its row has both. Items with a usable count of 0 are listed too.
        for (const EnumAcceleration type : {kind, EnumAcceleration::Common}) {
            if (type != kind && !includeCommonItem) break;
            const ObjID property = ObjIDAnalyzer::FindInProperties(row->Properties, EnumCategory::Accelerator, type);
            if (property.IsEmpty()) continue;
            // The sign is dropped, so -300 and 300 both mean 300 seconds.
            const auto seconds = static_cast<double>(std::abs(ObjIDAnalyzer::GetPropertyValue(property)));
            accelerators.emplace_back(id, type, seconds, item->Count());
            break;
        }
    }
    return accelerators;
}

// Coupons have their texts in the item table, though RowOf doesn't accept their category. Without
// an item row the text is packageText; a season pass gets its season filled in.
static std::string TextOf(const ObjID& id, std::string_view ItemRow::*itemText, std::string_view packageText) {
    const ItemRow* const row =
        id.Category() == EnumCategory::Coupon ? COMMON_ITEM_INFO::Instance().GetTABLE(id.KIND()) : RowOf(id);
    if (!row) return Util::Text(packageText);
    if (row->Type != EnumItemType::SEASONPASS) return Util::Text(row->*itemText);
    return Util::TextFormat(row->*itemText, SeasonPassHistoryContainer::Get_TargetSeasonToItem(*row));
}
std::string InventoryContainer::GetItemName(const ObjID& id) {
    const auto* const package = PackageOf(id);
    return TextOf(id, &ItemRow::Name, package ? package->Name : std::string_view());
}
std::string InventoryContainer::GetItemNameDesc(const ObjID& id) {
    const auto* const package = PackageOf(id);
    return TextOf(id, &ItemRow::NameDesc, package ? package->NameDesc : std::string_view());
}

// Changes of a batch

std::int64_t InventoryContainer::TotalOf(std::uint64_t contentID) const {
    if (!IsFoundByContent(ObjID::GetCategory(contentID))) {  // other categories have no index, but few items
        const Item item = Find([&](const ItemObj& other) { return other.MyObjID.ContentID() == contentID; });
        return item ? item->Count() : 0;
    }
    // One content may be spread over several ids, of which GetItem gives just the first, so the
    // index is summed: stacks of 3 and 4 make 7.
    std::int64_t total = 0;
    for (const ObjID& id : m_byContent->GetValues(contentID)) total += GetData(id)->Count();
    return total;
}
// Each difference is worked out at the time of the call, against what is held now. Contents that
// arrived without a change stay in the list with 0.
std::vector<ObjID> InventoryContainer::LastHandledItemCounts() const {
    std::vector<ObjID> changes;
    for (const auto& [content, before] : m_countsBefore) changes.push_back(ObjID(content, TotalOf(content) - before));
    return changes;
}
void InventoryContainer::OnPreWork(eObjContainerMethod) {
    m_countsBefore.clear();
}
void InventoryContainer::OnPreProcessData(const ObjID& id, DATA_BASE_INFO_ITEM*) {
    // Only the first record of a content in a batch notes the count. If a total of 7 grows by 2
    // and then by 1 in another stack, a second note would start from 9 and give a difference of 1
    // instead of 3.
    const auto [before, isNew] = m_countsBefore.emplace(id.ContentID());
    if (isNew) before->second = TotalOf(id.ContentID());
}
// Contents without a difference are left out of m_diffamount, but the event goes out even if none
// is left.
bool InventoryContainer::AllowDispatchEvent(DATA_BASE_INFO_ITEM& event) {
    event.m_TargetID = m_target;
    for (const ObjID& change : LastHandledItemCounts()) {
        if (change.Value1() != 0) event.m_diffamount[change.ContentID()] = change.Value1();
    }
    return true;
}

// Buffs and the accelerator event also concern removed items, so they come before the return for
// removals; item is dereferenced only after it. On a failure only the base class acts.
void InventoryContainer::OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<ItemObj>& item,
                                           DATA_BASE_INFO_ITEM* event) {
    Base::OnPostProcessData(result, id, item, event);
    if (result == eObjContainerProcess::PostFailed) return;
    GrantBuff(id);
    const ItemRow* const row = RowOf(id);
    if (row && row->Type == EnumItemType::ACCELERATOR) {
        Raise(GameEvent::ID::UPDATE_UI_ACCELERATION_BY_INVEN);
    }
    if (result == eObjContainerProcess::PostRemoved) return;
    if (id.Category() == EnumCategory::Treasure) FollowElements(*item);
    if (!row || row->Type != EnumItemType::PIECE) return;
    // The erase succeeds just once for a lacking kind, so its first arrival queues this job and
    // later ones don't. The job below can be queued again with each change while the hero can be
    // recruited.
    if (m_lackingPieces.erase(row->KIND) > 0) SubSequentJobManager::Push(SubSequentJob_GetHeroPiece{id});
    if (User::HeroContainer().canRecruit && IsNewHeroAvailable(id)) {
        SubSequentJobManager::Push(SubSequentJob_GetHeroPieceHundred{id});
    }
}

// Grant is called even when no ItemBuff task runs, then with an empty list of skills. A BUFF item
// takes its skills from its properties, a treasure from the table row of its level.
void InventoryContainer::GrantBuff(const ObjID& id) const {
    const bool runs = User::UserTimedTaskManager().First(id, [](const UserTimedTaskObj& task) {
        return task.Acceleration == EnumAcceleration::ItemBuff;
    }) != nullptr;
    List<ObjID> skills;
    if (const ItemRow* const row = RowOf(id); runs && row && row->Type == EnumItemType::BUFF) skills = row->Properties;
    const Item treasure = id.Category() == EnumCategory::Treasure ? GetData(id) : nullptr;
    const auto* const level =
        runs && treasure ? COMMON_TREASURE_INFO::Instance().GetTABLE(treasure->Kind(), treasure->Level) : nullptr;
    if (level) skills = level->Skills;
    const auto contributor =
        id.Category() == EnumCategory::Treasure ? eBuffContributor::Treasure : eBuffContributor::Item;
    User::CUserBuffManager().Grant({contributor, id}, skills);
}

// Pieces of heroes

bool InventoryContainer::FindMyHeroByPieceKind(std::int64_t pieceKind) {
    return User::HeroContainer().FindHeroByKind(COMMON_HERO_INFO::Instance().GetHeroKindByPieceKind(pieceKind)) !=
           nullptr;
}
void InventoryContainer::SaveFirstGetHeroPieceCount() {
    // A kind counts as lacking only if the player has neither the piece nor the hero. The loop
    // only adds kinds; OnPostProcessData takes them out.
    for (const ItemRow& row : COMMON_ITEM_INFO::Instance().GetItemPieces()) {
        const bool hasSome = GetItem(ObjID::MakeContentID(EnumCategory::Item, row.KIND)) != nullptr;
        if (!hasSome && !FindMyHeroByPieceKind(row.KIND)) m_lackingPieces.insert(row.KIND);
    }
}
bool InventoryContainer::IsHeroPieceFirstAvailable(const ObjID& piece) const {
    return m_lackingPieces.contains(static_cast<std::int64_t>(piece.KIND()));
}
bool InventoryContainer::IsNewHeroAvailable(const ObjID& piece) const {
    const auto* const hero = COMMON_HERO_INFO::Instance().GetTABLEByItemKind(piece.KIND());
    if (!hero || FindMyHeroByPieceKind(static_cast<std::int64_t>(piece.KIND()))) return false;
    // One price that can be paid is enough: 60 pieces with prices of 50 and 80 give true.
    return std::ranges::any_of(hero->Consumptions, [count = GetItemCount(piece.ContentID())](const ObjID& price) {
        return count >= price.Value1();
    });
}

// Treasures

std::vector<Item> InventoryContainer::GetTreasures() const {
    return FindAll([](const ItemObj& item) { return item.MyObjID.Category() == EnumCategory::Treasure; });
}
Item InventoryContainer::GetTreasure(std::uint64_t contentID) const {
    if (ObjID::GetCategory(contentID) != EnumCategory::Treasure) return nullptr;
    return Find([&](const ItemObj& item) { return item.MyObjID.ContentID() == contentID; });
}
const InventoryContainer::ElementChanges& InventoryContainer::GetTreasureChangedData(std::uint64_t contentID) const {
    // The result is a reference, so an unknown treasure needs an empty map that outlives the call.
    static const ElementChanges none;
    const auto found = m_elements.find(contentID);
    return found == m_elements.end() ? none : found->second;
}
void InventoryContainer::ResetTreasureChangedData(std::uint64_t contentID) {
    const auto found = m_elements.find(contentID);
    if (found == m_elements.end()) return;
    for (auto& [kind, element] : found->second) element.ElementOrigin = element.ElementCurrent;
}
// Compares a stored treasure's elements with those last seen and announces new ones. The group is
// read from the row of level 0, so it doesn't depend on the treasure's own level.
void InventoryContainer::FollowElements(const ItemObj& treasure) {
    const auto* const row = COMMON_TREASURE_INFO::Instance().GetTABLE(treasure.Kind(), 0);
    if (!row) return;
    // Pairs compare the level before the experience: level 2 with 10 is ahead of level 1 with 90,
    // which experience alone would call a loss.
    const auto progress = [](const ObjID& element) { return std::pair(element.Value2(), element.Value1()); };
    ElementChanges& known = m_elements[treasure.MyObjID.ContentID()];
    for (const ObjID& element : treasure.Elements) {
        if (std::ranges::find(row->TreasureGroup, element.KIND(), &ObjID::KIND) == row->TreasureGroup.end()) continue;
        // An element met for the first time starts from a copy with the initial values, so one
        // that is still at those values isn't progress. For a known element, emplace leaves the
        // entry as it is.
        const ObjID none = element.ModValues(COMMON_TREASURE_INFO::TREASURE_ITEM_INIT_EXP,
                                             COMMON_TREASURE_INFO::TREASURE_ITEM_INIT_LEVEL);
        ElementChangedData& change = known.emplace(element.KIND(), ElementChangedData{none, none}).first->second;
        if (progress(element) <= progress(change.ElementOrigin)) continue;
        // Must be read before ElementCurrent is overwritten. After the first growth it no longer
        // equals none, so further growth raises no second alarm.
        const bool isNew = change.ElementCurrent == none && change.ElementOrigin == none;
        change.ElementCurrent = element;
        // Until SetTreasureDataInited is called, the origin moves along with the current state, so
        // what arrives shows no change and raises no alarm.
        if (!m_treasuresInited) {
            change.ElementOrigin = element;
        } else if (isNew) {
            TreasureFirstGetAlarms.emplace(element.KIND(), element);
            SubSequentJobManager::Push(SubSequentJob_SecretSafeFirstGet{});
        }
    }
}

}  // namespace game
