// Heroes who recommend products of the shop: chooses which hero speaks, and shows him.
//     const auto place = ChooseGuide(guides, {.needed = …, .usesRate = true});  // each made by GuideOf(row)
//     if (!place) return Close();
//     speaker.Show(guides[*place], scale);
#pragma once
#include <functional>
#include <optional>

#include "core/ObjID.h"
#include "data/loading/Rows.h"
#include "engine/Widgets.h"
#include "ui/controls/KeptUIEffect.h"

namespace game {

struct Guide {  // a row of CLIENT_PRODUCT_GUIDE_INFO, of either section
    std::int64_t hero = 0;
    List<std::int32_t> products;
    List<std::string_view> notices;  // by the hero's grade
    List<ObjID> conditions;
    std::int32_t rate = 0;   // chance to appear, in 1/10,000
    bool isDefault = false;  // speaks when no other does
    std::string_view effect;
};
template <class Row>
Guide GuideOf(const Row& row) {
    return {row.HeroKind, row.ProductKind,       row.NotiText, row.Condition,
            row.ShowRate, row.DefaultGuide != 0, row.EffectKey};
}

bool IsGuideConditionMet(const Guide& guide, const ObjID& condition);
struct GuideWanted {
    const std::vector<ObjID>& needed;  // conditions that the guide must have
    bool usesRate = true;
    std::function<bool(const Guide& guide, const ObjID& condition)> isMet = &IsGuideConditionMet;
};
// Index of the guide that speaks; none if there is nothing to recommend.
std::optional<std::size_t> ChooseGuide(const std::vector<Guide>& guides, const GuideWanted& wanted);
// The hero's grade; 0 if the player doesn't have him, none if he needs no product any more.
std::optional<std::int32_t> GradeOfGuide(const Guide& guide);
std::int64_t RecommendedProduct(const Guide& guide);  // the first package, or the last monthly one before it; 0: none

struct GuideSpeaker {  // a portrait, or an effect instead
    explicit GuideSpeaker(const char* effectRoot) : effect(effectRoot) {}
    void Show(const Guide& guide, Vec3 scale);

    Bound<Sprite> spr_Character{"go_CharacterRoot/spr_Character"};
    KeptUIEffect effect;
};

}  // namespace game
