// The tutorials that the player has begun, and how far he is in those that every new player must complete.
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_TUTORIAL;
}
struct TutorialRow;

enum class EnumTutorialState { TutorialForceDeleted, TutorialCompleted, TutorialProcessing };

struct TutorialObj {
    explicit TutorialObj(std::uint64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_TUTORIAL& record);
    std::uint64_t KIND() const { return ObjID::GetKIND(MyObjID); }
    bool Completed() const { return State == EnumTutorialState::TutorialCompleted; }
    bool Expired() const { return State == EnumTutorialState::TutorialForceDeleted; }

    const std::uint64_t MyObjID;
    EnumTutorialState State = EnumTutorialState::TutorialProcessing;
};

struct DATA_BASE_INFO_TUTORIAL {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_TUTORIAL;
    bool IsCompleted(std::uint64_t kind) const {
        const auto found = upsertedDic.find(kind);
        return found != upsertedDic.end() && found->second;
    }
    void SetCurr(const TutorialObj* tutorial, bool removed);

    HashMap<std::uint64_t, bool> upsertedDic;  // by kind; true: completed
    HashSet<std::uint64_t> removedDic;
};

class TutorialContainer final : public TContentContainer<TutorialContainer, TutorialObj, DATA_BASE_INFO_TUTORIAL> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_TUTORIAL& record);

    Ptr<const TutorialObj> GetDataByKIND(std::uint64_t kind) const;
    bool IsCompleted(std::int64_t kind) const;

    // The first and the second of the mandatory tutorials that the player hasn't completed; null: there is none.
    const TutorialRow* FindCurrentTutorial() const;
    const TutorialRow* FindCurrentNextTutorial() const;
    bool IsCompleteFirstTutorial() const;
    bool IsCompleteAllForcedTutorial() const;  // the player has learned the game
    bool IsNextContentCompleted(std::int64_t kind) const;

private:
    void OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id, const Ptr<TutorialObj>& tutorial,
                           DATA_BASE_INFO_TUTORIAL* event) override;
};

}  // namespace game
