/*
 * Builds the title and the star conditions of a stage from the tables. ClearConditions joins what
 * ClearConditionText makes of each condition, and that function picks a text key by the
 * condition's category. An unknown stage gives an empty string in both stage functions.
 */
#include "model/missions/StageText.h"

#include "core/text/Format.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_EXPLOREBATTLE_INFO.h"
#include "data/tables/COMMON_EXPLOREBATTLE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"

namespace game {

std::string Util::StageTitle(std::int64_t stageKind) {
    const auto* const stage = COMMON_EXPLOREBATTLE_INFO::Instance().GetSTAGE(stageKind);
    const auto* const shown = CLIENT_EXPLOREBATTLE_INFO::Instance().GetSTAGE(stageKind);
    if (!stage || !shown) return {};
    return *Format("{0}-{1} {2}", stage->Chapter, stage->Stage, Text(shown->Desc));
}

std::string Util::ClearConditionText(const ObjID& condition) {
    using enum EnumExploreBattleClearCategory;
    const auto category = condition.Category<EnumExploreBattleClearCategory>();
    // Here KIND names a hero, not an amount, so it needs a lookup before it can be shown. An
    // unknown hero leaves the name blank but keeps the sentence.
    if (category == ExploreHero) {
        const auto* const hero = COMMON_HERO_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(condition.KIND()));
        return TextFormat("COMMON_EXPLORE_STAR_HERO", hero ? Text(hero->Name) : "");
    }
    constexpr struct {
        EnumExploreBattleClearCategory category;
        std::string_view key;
    } kTexts[] = {{ExploreHp, "COMMON_EXPLORE_STAR_HP"},         {ExploreSurvive, "COMMON_EXPLORE_STAR_SURVIVE"},
                  {ExploreTime, "COMMON_EXPLORE_STAR_TIME"},     {ExploreTanker, "COMMON_EXPLORE_STAR_TANKER"},
                  {ExploreDealer, "COMMON_EXPLORE_STAR_DEALER"}, {ExploreNuker, "COMMON_EXPLORE_STAR_NUKER"}};
    for (const auto& text : kTexts) {
        // For these categories KIND itself is the number put into the text.
        if (text.category == category) return TextFormat(text.key, condition.KIND());
    }
    return {};
}
std::string Util::ClearConditions(std::int64_t stageKind) {
    const auto* const stage = COMMON_EXPLOREBATTLE_INFO::Instance().GetSTAGE(stageKind);
    std::string lines;
    for (const ObjID& condition : stage ? stage->ClearCondition : List<ObjID>()) {
        // The line break comes before each line except the first, so the text doesn't end with an
        // empty line.
        lines += (lines.empty() ? "- " : "\n- ") + ClearConditionText(condition);
    }
    return lines;
}

}  // namespace game
