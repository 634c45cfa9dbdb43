// What is new to the player: the red dots on things, tabs and buttons.
#pragma once
#include "core/objects/TDefaultObjContainer.h"

namespace game {
namespace proto {
struct INFO_NEWMARK;
}

struct NewMarkObj {
    explicit NewMarkObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_NEWMARK& record);
    bool Expired() const { return Value < 1 || RemoveFlag; }
    EnumNewMark MarkCategory() const { return MyObjID.Category<EnumNewMark>(); }

    const ObjID MyObjID;
    std::int64_t Value = 0;
    bool RemoveFlag = false;
};

struct DATA_BASE_INFO_NEWMARK {
    static constexpr std::string_view ID = "BOTH.DATA_BASE_INFO_NEWMARK";
    void Add(const ObjID& id, bool removed);

    HashMap<ObjID, bool> updatedItemDic;  // true: removed
    HashSet<EnumNewMark> updatedNewMarkCategory;
};

class NewMarkContainer final : public TBaseObjContainer<NewMarkContainer, NewMarkObj, DATA_BASE_INFO_NEWMARK> {
public:
    // A mark carries the kind and the database id of the thing that it marks.
    static ObjID MakeNewMarkID(EnumNewMark category, std::int64_t kind, std::int64_t uniqueID) {
        return ObjID(category, kind, uniqueID);
    }
    static ObjID ExportObjID(const proto::INFO_NEWMARK& record);

    using Base::GetData;
    Ptr<const NewMarkObj> GetData(EnumNewMark category, std::int64_t kind, std::int64_t databaseID) const {
        return GetData(MakeNewMarkID(category, kind, databaseID));
    }
    Index<EnumNewMark>::IDs GetCollection(EnumNewMark category) const;
    int GetMarkCount(EnumNewMark category) const;

private:
    void OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<NewMarkObj>& mark,
                           DATA_BASE_INFO_NEWMARK* event) override;

    Index<EnumNewMark> m_byCategory{this, [](const NewMarkObj& mark) { return mark.MarkCategory(); }};
};

}  // namespace game
