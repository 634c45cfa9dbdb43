// Loads the game's texts, for one language at a time. Windows call Util::Text, which looks here. Main thread only.
#pragma once
#include <optional>
#include <string_view>

#include "core/EnumsFwd.h"
#include "data/shown/QdtTextGroup.h"
#include "engine/Routine.h"

namespace game::QdtText {

// These choose the files for the next load, instead of those that were registered before.
void RegistFixedTextFiles();
void RegistCommonTextFiles();  // those that COMMON_TEXTLIST_INFO names
int CountOfTextFile();

// False if a file isn't a table of texts; the others are loaded anyway.
bool LoadAllRegisted();
engine::Routine LoadAllRegistedAsync();  // the same, spread over several frames
int CompletedCount();                    // files of this load so far, including missing ones
bool isFailed();

// Changes to another language at once. False, without any change, if its common texts are missing; single files may be.
bool LoadAllMixed(eLANGUAGE_CODE languageCode);
void Reload();  // reads the same files again, for people who edit them
void Reset();

eLANGUAGE_CODE LastLanguageCode();
const QdtTextGroup* GetTblTextGroup(eLANGUAGE_CODE languageCode, QdtTextGroup::Group group);

// These look in the common texts, then in the fixed ones. The results are valid until texts are loaded again.
std::optional<std::string_view> GetText(std::string_view key);
std::string_view GetText(QdtTextGroup::Group group, std::string_view key);  // an empty one counts as missing

}  // namespace game::QdtText
