// The texts of the game, loaded for one language at a time. Windows ask Util::Text; this is where the texts come from.
// Main thread only.
#pragma once
#include <optional>
#include <string_view>

#include "core/EnumsFwd.h"
#include "data/shown/QdtTextGroup.h"
#include "engine/Routine.h"

namespace game::QdtText {

// Which files the next load takes. Each takes the place of what was registered before.
void RegistFixedTextFiles();
void RegistCommonTextFiles();  // those that COMMON_TEXTLIST_INFO names
int CountOfTextFile();

// False when a file was no table of texts; the others are there then.
bool LoadAllRegisted();
engine::Routine LoadAllRegistedAsync();  // a slice in each frame
int CompletedCount();                    // files of this load so far, the missing ones too
bool isFailed();

// Another language, at once. False, and no change, when the common texts of that one are missing; single files may be.
bool LoadAllMixed(eLANGUAGE_CODE languageCode);
void Reload();  // the same files once more, for who writes them
void Reset();

eLANGUAGE_CODE LastLanguageCode();
const QdtTextGroup* GetTblTextGroup(eLANGUAGE_CODE languageCode, QdtTextGroup::Group group);

// From the common texts, or else the fixed ones. What they return lives until texts are loaded again.
std::optional<std::string_view> GetText(std::string_view key);
std::string_view GetText(QdtTextGroup::Group group, std::string_view key);  // an empty one counts as missing

}  // namespace game::QdtText
