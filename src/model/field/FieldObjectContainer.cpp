/*
 * Keeps the client's copy of the field map current and answers questions about it. Server records
 * go through Upsert, which uses ExportObjID for the key and MakeFieldObject for the class, and
 * OnPostProcessData then carries each result on to the area map, the guild's city buffs and the
 * symbol colours. Lookups by guild, owner or city category read the indexes declared in the class,
 * while IsGlobal decides what survives ClearSight. Callers who wait for details stand in m_asked
 * until SetFieldObjectData brings an answer or drops them.
 */
#include "model/field/FieldObjectContainer.h"

#include "app/StageManager.h"
#include "core/content/GuildBuildingKind.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "core/time/RealTimer.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "model/User.h"
#include "model/field/FODCity.h"
#include "model/field/FODGemMine.h"
#include "model/field/FODGuildBuilding.h"
#include "model/field/FODIsle.h"
#include "model/field/FODMonster.h"
#include "model/field/Field.h"
#include "model/field/GuildAreas.h"
#include "model/guild/MyGuild.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "net/proto/INFO_SIMPLE.h"
#include "requests/Field.h"

namespace game {
// The member functions of the template are defined in the .inl file, and this explicit
// instantiation generates them here for this one container.
template class TDefaultObjContainer<FieldObjectContainer, ObjID, FieldObjectData, DATA_BASE_INFO_FIELD_OBJECT>;

// Objects of other classes leave no entry, and neither does a null pointer, since dynamic_cast of
// null gives null.
void DATA_BASE_INFO_FIELD_OBJECT::SetPrev(const FieldObjectData* object) {
    if (const auto* const building = dynamic_cast<const FODGuildBuilding*>(object)) {
        foDataPrevGuildBuilding.emplace(object->MyObjID, building->Level, building->Status);
    } else if (const auto* const outpost = dynamic_cast<const FODIsleOutpost*>(object)) {
        foDataPrevOutpost.emplace(object->MyObjID, outpost->Level, outpost->Status);
    } else if (const auto* const city = dynamic_cast<const FODCity*>(object)) {
        foDataPrevCity.emplace(object->MyObjID, city->Level, city->CityStatus);
    }
}

// Changes

ObjID FieldObjectContainer::ExportObjID(const proto::INFO_GAMEOBJECT& record) {
    return record.GameObjID();
}
ObjID FieldObjectContainer::ExportObjID(const proto::INFO_SIMPLE_GAMEOBJECT& record) {
    return record.GameObjID();
}
// The category alone decides the class. The static casts to FODCity, FODCityTower and
// FODGuildBuilding in this file check nothing themselves and rely on this mapping, so change both
// together.
Ptr<FieldObjectData> FieldObjectContainer::MakeFieldObject(const ObjID& id) {
    switch (id.Category()) {
        case EnumCategory::User:
        case EnumCategory::IsleUser:
            return std::make_shared<FODIsleUser>(id);
        case EnumCategory::Monster:
            return std::make_shared<FODMonster>(id);
        case EnumCategory::IsleResource:
            return std::make_shared<FODIsleResource>(id);
        case EnumCategory::GuildBuilding:
            return std::make_shared<FODGuildBuilding>(id);
        case EnumCategory::IsleOutpost:
            return std::make_shared<FODIsleOutpost>(id);
        case EnumCategory::City:
            return std::make_shared<FODCity>(id);
        case EnumCategory::Mine:
            return std::make_shared<FODGemMine>(id);
        case EnumCategory::CityTower:
            return std::make_shared<FODCityTower>(id);
        default:
            return std::make_shared<FieldObjectData>(id);
    }
}

void FieldObjectContainer::UpsertBySector(EnumLODType lod, const std::vector<FieldSector>& sectors,
                                          const proto::List<proto::INFO_SIMPLE_GAMEOBJECT>& objects) {
    HashSet<ObjID> seen;
    for (const auto& object : objects) seen.insert(ExportObjID(object));
    // The side of a sector in cells, so dividing a position by it gives the sector. With a volume
    // of 10, an object at 57, 23 stands in sector 5, 2. The check for zero or less in the loop
    // keeps that division from failing.
    const int volume = FieldSector::Volume(lod);
    // Collected first and removed after the loop, because removing from the repository while
    // walking over it could invalidate the iteration.
    std::vector<ObjID> gone;
    for (const auto& [id, object] : Repository()) {
        if (volume <= 0 || seen.contains(id) || !object->Cell().IsOnMap() || !IsObjectFromServer(lod, id)) continue;
        if (id == User::Instance().IsleObjID) continue;  // the player's base is never gone, only elsewhere
        const FieldSector sector(object->PosX / volume, object->PosY / volume, lod);
        if (std::ranges::find(sectors, sector) != sectors.end()) gone.push_back(id);
    }
    LockGameEvent([&] { Remove(gone); });  // without events: nobody saw them go, so no death is shown
    // Outside the lock, unlike the removal, so that arrivals and changes are still announced.
    Upsert(objects);
}

// Colours and waiting callbacks are dropped even for global objects that stay. Shades are
// therefore dealt out anew, and whoever waited for details gets no call.
void FieldObjectContainer::ClearSight() {
    std::vector<ObjID> inSight;
    for (const auto& [id, object] : Repository()) {
        if (!IsGlobal(*object)) inSight.push_back(id);
    }
    LockGameEvent([&] { Remove(inSight); });
    m_symbolColors.clear();
    m_asked.clear();
}

void FieldObjectContainer::SetFieldObjectData(const proto::List<proto::INFO_GAMEOBJECT>& objects) {
    // Comes before the callbacks, so that GetData hands them the object with its new details.
    Upsert(objects);
    constexpr std::chrono::seconds kPatience{10};
    // The list is taken out before any callback runs, since a callback may call
    // CallFieldObjectDetail, which appends to m_asked and would upset a loop over it.
    const std::vector<Asked> waiting = std::exchange(m_asked, {});
    for (const Asked& asked : waiting) {
        const Object object = GetData(asked.id);
        const bool isLate = RealTimer::UtcNow() - asked.time > kPatience;
        // Dropped without a call. Lateness is noticed only here, when some details arrive, so an
        // entry can stay in the list longer than its ten seconds.
        if (!object || isLate || asked.stage != StageManager::Current()) continue;
        const bool hasCome =
            std::ranges::any_of(objects, [&](const auto& each) { return asked.id == ObjID(each.GameObjID()); });
        // An entry that this answer doesn't cover goes back with its first time, so waiting isn't
        // prolonged. If A and B were asked together and A comes after 4 seconds, B waits on; if B
        // comes after 11, it is dropped.
        hasCome ? asked.callback(object) : m_asked.push_back(asked);
    }
}

void FieldObjectContainer::CallFieldObjectDetail(const ObjID& id,
                                                 const engine::Callable<void(const Object&)>& callback) {
    const Object object = GetData(id);
    // The order matters: a request goes out only for a known object whose details are old. For an
    // unknown id the callback gets null.
    const bool isAsked = object && object->IsExpiredTime() && SendHandle::SendGS_FIELD_OBJECT_DETAIL_REQ({id});
    // The callback may run before this method returns, so the caller must be ready for it by then.
    // Several callers can wait for the same id, and one answer serves them all.
    isAsked ? m_asked.push_back({id, StageManager::Current(), RealTimer::UtcNow(), callback}) : callback(object);
}

void FieldObjectContainer::OnPostProcessData(eObjContainerProcess result, const ObjID& id,
                                             const Ptr<FieldObjectData>& object, DATA_BASE_INFO_FIELD_OBJECT* event) {
    if (result == eObjContainerProcess::PostFailed) return;
    const bool removed = result == eObjContainerProcess::PostRemoved;
    // The event is optional, but the steps below must happen without it too.
    if (event) event->foDataChanged[id] = {object, removed};
    // Without this, an object that went and came back could still answer a question asked about
    // its former self.
    if (removed) std::erase_if(m_asked, [&](const Asked& asked) { return asked.id == id; });
    const auto area = removed ? std::nullopt : Util::AreaOf(*object);
    // An object that has no area, or no longer has one, is taken off the area map just like a
    // removed one.
    area ? Field::AreaMap().Set(id, *area) : Field::AreaMap().Remove(id);
    if (id.Category() == EnumCategory::City) {
        // A removed city passes an empty list, so that it no longer grants anything.
        MyGuild::Grant(id, removed ? List<ObjID>() : static_cast<const FODCity&>(*object).BuffsOfMyGuild());
    }
    // Only short records have the guild's colour.
    const bool isShort = IsSameInputDataTypeOnMethod<proto::INFO_SIMPLE_GAMEOBJECT>();
    if (removed || !isShort || id.Category() != EnumCategory::GuildBuilding) return;
    const auto& building = static_cast<const FODGuildBuilding&>(*object);
    // Buildings of the AI and kinds without a region don't decide a guild's colour.
    if (!building.IsAI && Util::HasRegion(static_cast<EnumGuildBuildingKind>(id.KIND()))) {
        SetSymbolColor(building.GuildID, building.SymbolColor);
    }
}

void FieldObjectContainer::ModifyGuildNick(std::int64_t guildID, std::string_view nick) {
    std::vector<ObjID> renamed;
    for (const Object& object : GetCollectionByGuildID(guildID)) {
        // Objects that already have this nick are left out, so that they don't go through Modify
        // for nothing.
        if (object->GuildNick != nick) renamed.push_back(object->MyObjID);
    }
    Modify(renamed, [&](FieldObjectData& object) { object.GuildNick = nick; });
}

// Questions

std::vector<FieldObjectContainer::Object> FieldObjectContainer::Held(const Index<ObjID>::IDs& ids) const {
    // The ids must still be in the repository: GetData gives null for an unknown one, and callers
    // such as MyIsles dereference each entry.
    std::vector<Object> objects;
    for (const ObjID& id : ids) objects.push_back(GetData(id));
    return objects;
}
std::vector<FieldObjectContainer::Object> FieldObjectContainer::GetCollectionByGuildID(std::int64_t guildID) const {
    return Held(m_byGuild->GetValues(guildID));
}
std::vector<FieldObjectContainer::Object> FieldObjectContainer::GetCollectionByOwnerID(const ObjID& ownerID) const {
    return Held(m_byOwner->GetValues(ownerID));
}

static bool IsIsle(const ObjID& id) {
    return id.Category() == EnumCategory::IsleUser || id.Category() == EnumCategory::IsleOutpost;
}
std::vector<FieldObjectContainer::Object> FieldObjectContainer::MyIsles() const {
    std::vector<Object> isles = GetCollectionByOwnerID(User::ObjID());
    // The owner index holds whatever names the player as its owner, so other kinds have to be
    // sifted out.
    std::erase_if(isles, [](const Object& object) { return !IsIsle(object->MyObjID); });
    return isles;
}

template <class T>
static std::vector<Ptr<const T>> AllAs(const std::vector<FieldObjectContainer::Object>& objects) {
    // The cast is unchecked. It holds because m_cities groups ids by category, and the category
    // fixed the class when the object was made.
    std::vector<Ptr<const T>> all;
    for (const auto& object : objects) all.push_back(std::static_pointer_cast<const T>(object));
    return all;
}
std::vector<Ptr<const FODCity>> FieldObjectContainer::Cities() const {
    return AllAs<FODCity>(Held(m_cities->GetValues(EnumCategory::City)));
}
std::vector<Ptr<const FODCityTower>> FieldObjectContainer::CityTowers() const {
    return AllAs<FODCityTower>(Held(m_cities->GetValues(EnumCategory::CityTower)));
}

static bool IsMine(const FieldObjectData& object) {
    // The base is also recognised by its id, as OwnerID can still be empty: the base class takes
    // it from detailed records only.
    return object.MyObjID == User::Instance().IsleObjID || object.OwnerID == User::ObjID();
}
static bool IsOfMyGuild(const FieldObjectData& object) {
    // Without the first test, a player with no guild could match objects that have no guild
    // either.
    return !User::Instance().GuildID.IsEmpty() && object.GuildID == User::GuildDBID();
}
static bool IsWanted(const FieldObjectData& object) {
    const auto* const isle = dynamic_cast<const FODIsleUser*>(&object);
    return isle && isle->IsWanted();
}
// The answer follows the object's present data, so a base stops being global when it leaves the
// guild or is no longer wanted. Guild buildings are not global, not even those of the player's own
// guild.
bool FieldObjectContainer::IsGlobal(const FieldObjectData& object) {
    const EnumCategory category = object.MyObjID.Category();
    if (category == EnumCategory::City || category == EnumCategory::CityTower) return true;
    return IsIsle(object.MyObjID) && (IsMine(object) || IsOfMyGuild(object) || IsWanted(object));
}
FieldObjectContainer::Object FieldObjectContainer::GetGlobalObjectData(const ObjID& id) const {
    const Object object = GetData(id);
    return object && IsGlobal(*object) ? object : nullptr;
}

FieldObjectContainer::Object FieldObjectContainer::GetGlobalObjectData(std::uint64_t contentID) const {
    return Find(
        [&](const FieldObjectData& object) { return object.MyObjID.ContentID() == contentID && IsGlobal(object); });
}

bool FieldObjectContainer::IsMyFieldObject(const ObjID& id) const {
    const Object object = GetData(id);
    // True for the player's base even when the container doesn't hold it.
    return id == User::Instance().IsleObjID || (object && IsMine(*object));
}
bool FieldObjectContainer::IsAllyFieldObject(const ObjID& id) const {
    const Object object = GetData(id);
    return IsMyFieldObject(id) || (object && IsOfMyGuild(*object));
}
bool FieldObjectContainer::IsWantedFieldObject(const ObjID& id) const {
    const Object object = GetData(id);
    return object && IsWanted(*object);
}

// Colours of the guilds' areas

void FieldObjectContainer::SetSymbolColor(std::int64_t guildID, std::int32_t color) {
    // Creates an entry of colour 0 for a new guild, so a first colour of 0 counts as no change and
    // raises no event.
    SymbolColor& symbol = m_symbolColors[guildID];
    if (symbol.color == color) return;
    std::uint32_t shade = 0;
    for (const auto& [guild, other] : m_symbolColors) {
        // The new shade is one above the highest in use for this colour. If two guilds of the
        // colour have shades 0 and 1, the third gets 2. The guild's own entry still has its old
        // colour here and doesn't count. Shades freed by guilds that change colour lower down are
        // not filled again.
        if (other.color == color) shade = std::max(shade, other.shade + 1);
    }
    symbol = {color, shade};
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UPDATE_FIELD_GUILD_SYMBOL_COLOR);
}

std::optional<engine::Color> FieldObjectContainer::GetRenderSymbolColor(std::int64_t guildID) const {
    // Added to the colour's HSV value, by shade. A value of 0.6 stays 0.6 for shade 0, and becomes
    // 0.69 for shade 1 and 0.51 for shade 2. After seven shades the steps repeat: shade 9 looks
    // like shade 2.
    static constexpr float kBrighter[] = {0, 0.09f, -0.09f, 0.18f, -0.18f, -0.27f, -0.36f};
    const auto found = m_symbolColors.find(guildID);
    // There is no colour for a guild not seen yet, for colour 0, or for a colour that the table
    // lacks.
    if (found == m_symbolColors.end() || found->second.color == 0) return std::nullopt;
    const auto* const row = COMMON_GUILD_INFO::Instance().GetSYMBOLCOLOR(found->second.color);
    if (!row) return std::nullopt;
    const auto [hue, saturation, value] = row->ColorHSV();
    return engine::Color::fromHsv(hue, saturation, value + kBrighter[found->second.shade % std::size(kBrighter)]);
}

}  // namespace game
