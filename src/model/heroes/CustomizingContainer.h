// The skins that the player owns, for his base, portrait, name, messages and troops, and his emoticons. Those in use
// are in CommanderSkinContainer.h.
//     if (User::CustomizingContainer().IsUsable(kind)) ...
#pragma once
#include <vector>

#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_CUSTOMIZING;
}

struct CustomizingObj {
    explicit CustomizingObj(const ObjID& id);
    void SetData(const proto::INFO_CUSTOMIZING& record);
    bool Expired() const { return RemoveFlag; }
    bool Forever() const { return EndTime == 0; }
    std::int64_t Kind() const { return static_cast<std::int64_t>(MyObjID.KIND()); }

    const ObjID MyObjID;
    std::int64_t BeginTime = 0, EndTime = 0;
    bool RemoveFlag = false;  // the server has taken the skin away
    EnumCustomizingType CustomizingType{};
};

struct DATA_BASE_INFO_CUSTOMIZING {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_CUSTOMIZING;
    void Add(const ObjID& id, bool removed);   // leaves out kinds that aren't in the table
    HashMap<std::int64_t, bool> updatedItems;  // by kind; true: removed
};

class CustomizingContainer final
    : public TBaseObjContainer<CustomizingContainer, CustomizingObj, DATA_BASE_INFO_CUSTOMIZING> {
public:
    static ObjID ExportObjID(const proto::INFO_CUSTOMIZING& record);

    Ptr<const CustomizingObj> FindCustomizing(std::int64_t kind) const;  // null: the player doesn't own it
    std::vector<Ptr<const CustomizingObj>> FindCustomizings(EnumCustomizingType type) const;
    bool IsUsable(std::int64_t kind) const;
    std::vector<std::int64_t> GetPassiveBuffSkinList() const;  // kinds that grant buffs as long as the player owns them

private:
    void OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<CustomizingObj>& skin,
                           DATA_BASE_INFO_CUSTOMIZING* event) override;
};

}  // namespace game
