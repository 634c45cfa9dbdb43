/*
 * Saves line-ups of squads in the local preferences and reads them back. Each preset is one array
 * of id texts under a key made from user and number, and saving replaces the whole array.
 */
#include "model/troops/SquadPresets.h"

#include <string>

#include "core/text/Format.h"
#include "data/local/PlayerPrefsX.h"
#include "model/User.h"

namespace game::Util {

// The user id in the key keeps the presets of several accounts on one device apart.
static std::string MakePresetKey(int presetNum) {
    return *Format("SQUADPRESET_{0}_{1}", User::UserID(), presetNum);
}

bool HasPreset(int presetNum) {
    return PlayerPrefsX::HasKey(MakePresetKey(presetNum));
}

// A preset is stored as the ids of its squads, followed by that of the skin.
std::optional<PresetData> LoadPreset(int presetNum) {
    const auto texts = PlayerPrefsX::GetStringArray(MakePresetKey(presetNum));
    if (texts.empty()) return std::nullopt;
    PresetData preset;
    for (const std::string& text : texts) {
        const ObjID id = ObjID::ConvertToObjID(text);
        // The skin is recognised by its category, not by its position in the array.
        if (id.Category() == EnumCategory::Customizing) {
            preset.TroopSkinKIND = static_cast<std::int32_t>(id.KIND());
        } else if (!id.IsEmpty()) {
            preset.Squrds.push_back(id);
        }
    }
    return preset;
}

bool SavePreset(int presetNum, const PresetData& preset) {
    if (preset.Squrds.empty()) return false;
    std::vector<std::string> texts;
    for (const ObjID& squad : preset.Squrds) texts.push_back(squad.ToStringObjID());
    // Written even for skin 0, which loads as 0 again.
    texts.push_back(ObjID(EnumCategory::Customizing, preset.TroopSkinKIND).ToStringObjID());
    PlayerPrefsX::SetData(MakePresetKey(presetNum), texts);
    return true;
}

}  // namespace game::Util
