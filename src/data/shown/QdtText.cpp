/*
 * Holds the texts of the game in groups by language and kind, and finds a text by its key. Files
 * are first registered, then loaded into their groups, either at once or over several frames, and
 * GetText then searches those groups. The list of files, the groups, the chosen language and the
 * progress counters are shared by all functions and have no lock. LoadAllMixed runs the whole
 * sequence for another language and puts the old groups back if it fails.
 */
#include "data/shown/QdtText.h"

#include <algorithm>
#include <cctype>
#include <map>

#include "core/Enums.h"
#include "core/QDebug.h"
#include "core/text/Text.h"
#include "data/shown/Language.h"
#include "data/tables/COMMON_TEXTLIST_INFO.h"
#include "engine/Clock.h"
#include "engine/Log.h"

namespace game::QdtText {
namespace {

using Group = QdtTextGroup::Group;

// About 22 ms.
constexpr double kSlice = 1.0 / 45;  // seconds of a frame that loading may take

struct QdtTextFile {
    Group group;
    std::string filename;
};

std::vector<QdtTextFile> registered;
// Map entries don't move when others are added, so the pointers from GetTblTextGroup last until
// their entry is removed.
std::map<std::pair<eLANGUAGE_CODE, Group>, QdtTextGroup> groups;
eLANGUAGE_CODE lastLanguageCode = eLANGUAGE_CODE::NONE;  // NONE until the player changes the language
int completedCount = 0;
bool failed = false;

// A name with capitals is logged but still loaded, from its lower-case path. An exception ends
// only this file, so the caller goes on with the next.
void Load(eLANGUAGE_CODE languageCode, const QdtTextFile& file) {
    if (std::ranges::any_of(file.filename, [](unsigned char letter) { return std::isupper(letter); })) {
        QDebug::LogError("Capital letters are not allowed! {0}", file.filename);
    }
    const std::string path = "qdt/" + Language::GetLanguageFolder(languageCode) + ToLower(file.filename);
    try {
        // The entry is created before the file is read, so a group can exist without any texts.
        // The returned false for a missing file is ignored on purpose of counting: the file still
        // adds to completedCount, and only an exception sets failed.
        groups[{languageCode, file.group}].Load(path, file.group == Group::Fixed);
        ++completedCount;
    } catch (const std::exception& failure) {
        QDebug::LogError("QDT TEXT EXCEPTION: {0}\n{1}", path, failure);
        failed = true;
    }
}

}  // namespace

void RegistFixedTextFiles() {
    registered = {{Group::Fixed, "text_fixed"}, {Group::Fixed, "text_error_msg"}};
}
void RegistCommonTextFiles() {
    registered.clear();
    for (const auto& file : COMMON_TEXTLIST_INFO::Instance().GetGROUP()) {
        registered.push_back({Group::Common, std::string(file.FILENAME)});
    }
}
int CountOfTextFile() {
    return static_cast<int>(registered.size());
}

bool LoadAllRegisted() {
    const eLANGUAGE_CODE languageCode = LastLanguageCode();
    completedCount = 0;
    failed = false;
    // The list is emptied before the first file is read, so a second call without registering anew
    // loads nothing and returns true.
    for (const QdtTextFile& file : std::exchange(registered, {})) Load(languageCode, file);
    return !failed;
}
engine::Routine LoadAllRegistedAsync() {
    const eLANGUAGE_CODE languageCode = LastLanguageCode();
    completedCount = 0;
    failed = false;
    engine::Stopwatch slice;
    // The index and the size are checked anew after each pause, because Reset may have cleared the
    // list meanwhile; an iterator would be invalid by then. The list stays filled until the end,
    // so CountOfTextFile can serve as the total for CompletedCount.
    for (std::size_t i = 0; i < registered.size(); ++i) {  // a reset between two frames ends it
        Load(languageCode, registered[i]);
        // The time is checked only between files, so each frame loads at least one, and a large
        // file can take longer than the slice.
        if (slice.seconds() <= kSlice) continue;
        slice.restart();
        co_await engine::nextFrame();
    }
    registered.clear();
}
int CompletedCount() {
    return completedCount;
}
bool isFailed() {
    return failed;
}

// Expects lastLanguageCode to be set to the new language. The results of both loads are ignored,
// since only the common texts decide about success.
static bool LoadMixed() {
    RegistFixedTextFiles();
    LoadAllRegisted();
    bool hasList = false;
    engine::guarded("COMMON_TEXTLIST_INFO", [&] { hasList = COMMON_TEXTLIST_INFO::Reload(); });
    if (!hasList) {
        QDebug::LogError("Can't load COMMON_TEXTLIST_INFO.");
        return false;
    }
    RegistCommonTextFiles();
    LoadAllRegisted();
    const QdtTextGroup* const common = GetTblTextGroup(lastLanguageCode, Group::Common);
    // The group may exist and yet be empty, when its files were missing, so its table is checked
    // too.
    return common && !common->GetTABLE().empty();
}
bool LoadAllMixed(eLANGUAGE_CODE languageCode) {
    // The old groups are set aside, not copied. Moving them back keeps earlier pointers and views
    // into them valid; on success they are destroyed on return, and those views end with them.
    auto oldGroups = std::exchange(groups, {});
    const eLANGUAGE_CODE oldLanguageCode = std::exchange(lastLanguageCode, languageCode);
    if (LoadMixed()) return true;
    groups = std::move(oldGroups);
    lastLanguageCode = oldLanguageCode;
    return false;
}
void Reload() {
    for (auto& [key, group] : groups) group.Reload();
}
void Reset() {
    registered.clear();
    groups.clear();
    lastLanguageCode = eLANGUAGE_CODE::NONE;
}

eLANGUAGE_CODE LastLanguageCode() {
    // Until a language is chosen here, the one from Language applies.
    return lastLanguageCode != eLANGUAGE_CODE::NONE ? lastLanguageCode : Language::Instance().GetLanguageCode();
}
const QdtTextGroup* GetTblTextGroup(eLANGUAGE_CODE languageCode, Group group) {
    const auto found = groups.find({languageCode, group});
    return found == groups.end() ? nullptr : &found->second;
}

std::optional<std::string_view> GetText(std::string_view key) {
    const eLANGUAGE_CODE languageCode = LastLanguageCode();
    const QdtTextGroup* const common = GetTblTextGroup(languageCode, Group::Common);
    const QdtTextGroup* const fixed = GetTblTextGroup(languageCode, Group::Fixed);
    if (!common && !fixed) QDebug::LogError("Can't find any text group [{0}]", key);
    // Common comes first, so its text wins over a fixed one with the same key. Either group may be
    // null.
    for (const QdtTextGroup* group : {common, fixed}) {
        if (const auto text = group ? group->GetText(key) : std::nullopt) return text;
    }
    return std::nullopt;
}
std::string_view GetText(Group, std::string_view key) {
    const auto text = GetText(key);
    if (text && !text->empty()) return *text;
    // An empty common text hides the fixed one in the search above, so the fixed group is asked
    // directly. With "" in common and "OK" in fixed, the result is "OK".
    const QdtTextGroup* const fixed = GetTblTextGroup(LastLanguageCode(), Group::Fixed);
    return fixed ? fixed->GetText(key).value_or("") : "";
}

}  // namespace game::QdtText
