// The skins that the player uses now: one of each type, from those in CustomizingContainer.h.
//     User::CommanderSkinContainer().FindSkinKIND(EnumCustomizingType::NameSkin)
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_COMMANDER_SKIN;
}

struct CommanderSkinObj {
    explicit CommanderSkinObj(std::uint64_t type) : SkinType(static_cast<EnumCustomizingType>(type)) {}
    void SetData(const proto::INFO_COMMANDER_SKIN& record);

    const EnumCustomizingType SkinType;
    std::int64_t KIND = 0;
};

struct DATA_BASE_INFO_COMMANDER_SKIN {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_COMMANDER_SKIN;
    void SetCurr(const CommanderSkinObj* skin, bool);  // leaves out skins that the table lists under another type
    HashMap<EnumCustomizingType, std::int64_t> updatedItems;
};

class CommanderSkinContainer final  // keyed by skin type
    : public TContentContainer<CommanderSkinContainer, CommanderSkinObj, DATA_BASE_INFO_COMMANDER_SKIN> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_COMMANDER_SKIN& record);

    std::int64_t FindSkinKIND(EnumCustomizingType type) const;  // 0: none
    bool IsDefaultSkin(EnumCustomizingType type) const;

private:
    void OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id, const Ptr<CommanderSkinObj>& skin,
                           DATA_BASE_INFO_COMMANDER_SKIN* event) override;
};

}  // namespace game
