// What the player searches on the field map, and what the last search found: the nearest is shown first, and each
// further one when he asks again.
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
        ObjID startObjID;  // whence to search
        bool includeAlly = false;
    };
    Selection selected{.option = EnumSearchOptionType::NONE};

    struct State {
        EnumResourcePoint consumedPoint{};  // what the search cost
        bool targetChanged = false;         // the server had nothing of the kind, and looked for another
    };
    State searching;
    std::optional<TimeSpan> nowSearching;  // since when an answer is shown, in game time
    std::string targetTalk;                // what the monster says that is found next

    static ObjID ExportObjID(const proto::INFO_SEARCH& record);

    bool CheckRequestInterval() const;  // twice a second at most
    void NoteRequest();                 // one is on its way

    std::uint32_t LastSearchLayer = 0;
    // What an answer found, the nearest to a place first.
    template <class Records>
    void SetTargets(const Records& records, std::uint32_t layer, int posX, int posY) {
        Clear();
        Upsert(records);
        RefreshSearchLayerAndSortedTargets(layer, posX, posY);
    }
    void RefreshSearchLayerAndSortedTargets(std::uint32_t layer, int posX, int posY);
    std::vector<Ptr<const SearchTargetObj>> GetSearchTargetListSorted() const;  // what is left, the nearest first
    // Takes the nearest out; null when there is none. For a battle its id is kept, and whence it was found.
    Ptr<const SearchTargetObj> PopClosestSearchTarget(bool isSaveForBattleReady);

    struct PopDataForBattleReady {
        ObjID targetID, startID;
    } popDataForBattleReady;

private:
    std::optional<TimeSpan> m_requestTime;
    int m_posX = 0, m_posY = 0;
};

}  // namespace game
