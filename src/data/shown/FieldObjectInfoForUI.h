// What a name plate or the departure window shows of an object on the field map.
#pragma once
#include <cstdint>
#include <string>

#include "core/ObjID.h"
#include "data/shown/NameTag.h"

namespace game {

enum class DepartureWindowCamPresetType {
    NONE = 0,
    District = 1,
    LAB = 10,
    Terrorist = 20,
    BOSS = 30,
    Empire = 40,
    UserBase = 50,
    UserOutpost = 60,
    Resource = 70,
    City = 80,
    GuildHQ = 90,
};

namespace Util {

struct FieldObjectInfoForUI {
    enum class UIType { UI_00, UI_01, UI_NameTag };

    ObjID ID;
    UIType eUIType = UIType::UI_00;
    bool IsValid = false;  // whether the rest is filled in
    EnumNameTagTarget TagTarget = EnumNameTagTarget::Default;
    std::string Name, SubName, GuildNick;
    std::int32_t Level = 0;
    std::int32_t CommanderRank = 0;  // of the owner, like RoleKind
    std::int64_t RoleKind = 0;
    bool ShowNameTagGuildMark = false;
    std::string GuildMarkBGKey, GuildMarkIconKey;
    bool IsIconUseImageID = false;  // the icon is a picture from the web instead of a sprite
    std::uint64_t ImageID = 0;
    std::string BigKey, IconKey;
    bool IsKeyPerson = false;

    ObjID CamTargetID;  // what the camera of the departure window looks at
    DepartureWindowCamPresetType CamPresetType = DepartureWindowCamPresetType::NONE;
    bool IsCamTracing = false;  // the camera follows CamTracingTargetID
    ObjID CamTracingTargetID;

    bool IsValidLevel() const { return Level > 0; }
};

}  // namespace Util
}  // namespace game
