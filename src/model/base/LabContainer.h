// What the player has researched. Each level grants its buffs in place of the level before.
//     User::LabContainer().Upsert(LabLevel{kind, level});
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_LAB;
}

struct LabLevel {
    std::int32_t KIND = 0, LV = 0;
};

struct LabObj {
    explicit LabObj(std::uint64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_LAB& record);
    void SetData(const LabLevel& record) { Level = record.LV; }
    bool Expired() const { return Level < 1; }
    std::int32_t Kind() const { return static_cast<std::int32_t>(ObjID::GetKIND(MyObjID)); }

    const std::uint64_t MyObjID;
    std::int32_t Level = 0;
};

struct DATA_BASE_INFO_LAB {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_LAB;
    std::int32_t KIND = 0;      // of a batch, the last one's
    bool hasOnlyBegun = false;  // the research; its level is still the same
};

class LabContainer final : public TContentContainer<LabContainer, LabObj, DATA_BASE_INFO_LAB> {
public:
    static std::uint64_t IDOf(std::int32_t kind) { return ObjID::MakeContentID(EnumCategory::Lab, kind); }
    static std::uint64_t ExportObjID(const proto::INFO_LAB& record);
    static std::uint64_t ExportObjID(const LabLevel& record) { return IDOf(record.KIND); }

    int GetLevel(std::int32_t kind) const;  // 0: not learned
    bool IsLearned(std::int32_t kind, int level = 1) const { return GetLevel(kind) >= level; }
    bool IsCompleted(std::int32_t kind) const;  // at its last level
    int GetLearnedKindCount(eLabCategory category) const;
    int GetLearnedKindLevelCount(eLabCategory category) const;  // the sum of their levels

    bool ShowKIND = false;  // for developers: windows show the numbers of researches

private:
    void OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id, const Ptr<LabObj>& lab,
                           DATA_BASE_INFO_LAB* event) override;
    static std::optional<eLabCategory> CategoryOf(const LabObj& lab);

    Index<std::optional<eLabCategory>> m_byCategory{this, CategoryOf};
};

}  // namespace game
