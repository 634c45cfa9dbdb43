// The objects of the field map that the client knows: those in sight, and the global objects, which stay known wherever
// the player looks. Global are cities and their towers, the bases and outposts of the player and his guild, and the
// bases of wanted players.
//     const auto city = Field::FieldObjectContainer().GetData<FODCity>(cityID);
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "engine/Callable.h"
#include "engine/Math.h"
#include "events/GameEvent.h"
#include "model/field/FieldObjectData.h"
#include "model/field/FieldSector.h"

namespace game {
struct FODCity;
struct FODCityTower;
namespace proto {
template <class T>
class List;
}

struct DATA_BASE_INFO_FIELD_OBJECT {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_FIELD_OBJECT;
    struct Change {
        Ptr<const FieldObjectData> data;
        bool removed = false;
    };
    template <class Status>
    struct Prev {
        std::int32_t Level = 0;
        Status status{};
    };
    void SetPrev(const FieldObjectData* object);

    HashMap<ObjID, Change> foDataChanged;
    // How these objects were before the batch.
    HashMap<ObjID, Prev<EnumGuildBuildingStatus>> foDataPrevGuildBuilding;
    HashMap<ObjID, Prev<EnumOutpostStatus>> foDataPrevOutpost;
    HashMap<ObjID, Prev<EnumCityStatus>> foDataPrevCity;
};

class FieldObjectContainer final
    : public TBaseObjContainer<FieldObjectContainer, FieldObjectData, DATA_BASE_INFO_FIELD_OBJECT> {
public:
    using Object = Ptr<const FieldObjectData>;

    static ObjID ExportObjID(const proto::INFO_GAMEOBJECT& record);
    static ObjID ExportObjID(const proto::INFO_SIMPLE_GAMEOBJECT& record);
    template <class Record>
    static Ptr<FieldObjectData> CreateBaseObj(const ObjID& id, const Record&) {
        return MakeFieldObject(id);
    }
    static Ptr<FieldObjectData> MakeFieldObject(const ObjID& id);  // of the class for its category

    // `objects` is everything that stands in these sectors. A known object that is missing there is removed, unless the
    // server doesn't report such objects at this level of detail.
    void UpsertBySector(EnumLODType lod, const std::vector<FieldSector>& sectors,
                        const proto::List<proto::INFO_SIMPLE_GAMEOBJECT>& objects);
    void SetFieldObjectData(const proto::List<proto::INFO_GAMEOBJECT>& objects);  // with their details
    void ClearSight();                                                            // keeps the global objects

    static bool IsGlobal(const FieldObjectData& object);
    Object GetGlobalObjectData(const ObjID& id) const;          // null for others
    Object GetGlobalObjectData(std::uint64_t contentID) const;  // the first one with this content id
    template <class T>
    Ptr<const T> GetGlobalObjectData(const ObjID& id) const {
        return std::dynamic_pointer_cast<const T>(GetGlobalObjectData(id));
    }
    std::vector<Object> GetCollectionByGuildID(std::int64_t guildID) const;
    std::vector<Object> GetCollectionByOwnerID(const ObjID& ownerID) const;
    std::vector<Object> MyIsles() const;  // the player's base and outposts
    std::vector<Ptr<const FODCity>> Cities() const;
    std::vector<Ptr<const FODCityTower>> CityTowers() const;

    bool IsMyFieldObject(const ObjID& id) const;
    bool IsAllyFieldObject(const ObjID& id) const;  // includes the player's own
    bool IsWantedFieldObject(const ObjID& id) const;

    void ModifyGuildNick(std::int64_t guildID, std::string_view nick);

    // The colour of a guild's area. Guilds of the same colour get different shades, in the order they were seen in.
    std::optional<engine::Color> GetRenderSymbolColor(std::int64_t guildID) const;
    void SetSymbolColor(std::int64_t guildID, std::int32_t color);

    // Calls back with the object's details, after requesting them if they are old. When they can't be requested, calls
    // back at once with what is known. There is no call at all if the answer takes more than ten seconds, or if the
    // object is gone or the game has changed its stage meanwhile.
    void CallFieldObjectDetail(const ObjID& id, const engine::Callable<void(const Object&)>& callback);

private:
    struct SymbolColor {
        std::int32_t color = 0;
        std::uint32_t shade = 0;
    };
    struct Asked {
        ObjID id;
        const void* stage;
        DateTime time;
        engine::Callable<void(const Object&)> callback;
    };

    std::vector<Object> Held(const Index<ObjID>::IDs& ids) const;
    void OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<FieldObjectData>& object,
                           DATA_BASE_INFO_FIELD_OBJECT* event) override;

    Index<std::optional<ObjID>> m_byOwner{this, [](const FieldObjectData& object) {
                                              return object.OwnerID.IsEmpty() ? std::nullopt
                                                                              : std::optional(object.OwnerID);
                                          }};
    Index<std::optional<std::int64_t>> m_byGuild{this, [](const FieldObjectData& object) {
                                                     return object.GuildID > 0 ? std::optional(object.GuildID)
                                                                               : std::nullopt;
                                                 }};
    Index<std::optional<EnumCategory>> m_cities{this, [](const FieldObjectData& object) {
                                                    const EnumCategory category = object.MyObjID.Category();
                                                    const bool isCity = category == EnumCategory::City ||
                                                                        category == EnumCategory::CityTower;
                                                    return isCity ? std::optional(category) : std::nullopt;
                                                }};
    HashMap<std::int64_t, SymbolColor> m_symbolColors;  // by guild
    std::vector<Asked> m_asked;
};

}  // namespace game
