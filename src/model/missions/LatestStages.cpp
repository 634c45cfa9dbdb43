/*
 * Keeps the last chapter and the last stage of each chapter in the device's preferences, under
 * keys that contain the user ID, so accounts on one device don't mix. Reading a stage checks it
 * against the stage table.
 */
#include "model/missions/LatestStages.h"

#include "core/text/Format.h"
#include "data/tables/COMMON_EXPLOREBATTLE_INFO.h"
#include "engine/Preferences.h"
#include "model/User.h"

namespace game {

static std::string ChapterKey() {
    return *Format("latest_chapter_{0}", User::UserID());
}
static std::string StageKey(EnumExploreBattleType type, std::int64_t chapter) {
    return *Format("latest_chapter_stage_{0}_{1}_{2}", type, chapter, User::UserID());
}

std::int64_t LatestChapter() {
    return engine::preferences().get(ChapterKey(), 0);
}
void KeepLatestChapter(std::int64_t kind) {
    // Stored as an int, so kinds must fit into 32 bits.
    engine::preferences().set(ChapterKey(), static_cast<int>(kind));
}
std::int64_t LatestStage(EnumExploreBattleType type, std::int64_t chapter) {
    const int kept = engine::preferences().get(StageKey(type, chapter), 0);
    const auto& stages = COMMON_EXPLOREBATTLE_INFO::Instance();
    // A kept kind that the table doesn't know gives way to the chapter's first stage.
    return stages.GetSTAGE(kept) ? kept : stages.GetFisrtStageOfChapter(type, chapter);
}
void KeepLatestStage(const gen::COMMON_EXPLOREBATTLE_INFO_STAGE& stage) {
    engine::preferences().set(StageKey(stage.Type, stage.Chapter), static_cast<int>(stage.KIND));
}

}  // namespace game
