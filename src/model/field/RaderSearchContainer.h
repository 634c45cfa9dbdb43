// What the player searches for on the field map, and what the last search found. The nearest target is shown first, and
// the next one each time that he searches on.
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "core/time/Time.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_SEARCH;
}

struct SearchTargetObj {
    explicit SearchTargetObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_SEARCH& record);

    const ObjID MyObjID;
    std::int32_t PosX = 0, PosY = 0;
    std::int64_t SectorID = 0;
};

struct DATA_BASE_INFO_SEARCH {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_SEARCH;
};

class RaderSearchContainer final
    : public TBaseObjContainer<RaderSearchContainer, SearchTargetObj, DATA_BASE_INFO_SEARCH> {
public:
    struct Selection {
        EnumSearchOptionType option = EnumSearchOptionType::DEFAULT;
        EnumCategory category{};
        std::int64_t kind = 0, level = 0;
        ObjID startObjID;  // where the search starts
        bool includeAlly = false;
    };
    Selection selected{.option = EnumSearchOptionType::NONE};

    struct State {
        EnumResourcePoint consumedPoint{};  // what the search was paid with
        bool targetChanged = false;         // the server found no such target and searched for another kind
    };
    State searching;
    std::optional<TimeSpan> nowSearching;  // when the answer that is being shown came, in game time
    std::string targetTalk;                // what the next monster found says

    static ObjID ExportObjID(const proto::INFO_SEARCH& record);

    bool CheckRequestInterval() const;  // at most two requests a second
    void NoteRequest();                 // a request was sent

    std::uint32_t LastSearchLayer = 0;
    // Stores what an answer has found, to be sorted by the distance to a place.
    template <class Records>
    void SetTargets(const Records& records, std::uint32_t layer, int posX, int posY) {
        Clear();
        Upsert(records);
        RefreshSearchLayerAndSortedTargets(layer, posX, posY);
    }
    void RefreshSearchLayerAndSortedTargets(std::uint32_t layer, int posX, int posY);
    std::vector<Ptr<const SearchTargetObj>> GetSearchTargetListSorted() const;  // remaining targets, the nearest first
    // Removes and returns the nearest target; null: none is left. For a battle, its id and the start of the search are
    // kept in popDataForBattleReady.
    Ptr<const SearchTargetObj> PopClosestSearchTarget(bool isSaveForBattleReady);

    struct PopDataForBattleReady {
        ObjID targetID, startID;
    } popDataForBattleReady;

private:
    std::optional<TimeSpan> m_requestTime;
    int m_posX = 0, m_posY = 0;
};

}  // namespace game
