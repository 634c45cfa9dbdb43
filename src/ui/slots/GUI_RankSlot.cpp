/*
 * Shows a commander's rank from its insignia row, as a mark or as a pictogram, and colours the row
 * of grade marks. GUI_RankSlot::Make keeps the kind and style it was given, and SwitchIcon reads
 * them to find the other picture. Windows come in through Util::SetCommanderRankUI, which lets the
 * wrapper create its slot on first use.
 */
#include "ui/slots/GUI_RankSlot.h"

#include "core/QDebug.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/tables/COMMON_COMMANDER_INSIGNIA_INFO.h"
#include "engine/Named.h"
#include "ui/controls/UIEffect.h"

namespace game {

void GUI_RankSlot::Make(std::int64_t rankKind, bool usePicto) {
    m_rankKind = rankKind;
    m_usePicto = usePicto;
    const auto* const row = COMMON_COMMANDER_INSIGNIA_INFO::Instance().GetTABLE(rankKind);
    // An unknown rank hides the whole slot, and a later call with a known one shows it again.
    Show(row != nullptr);
    if (!row) return;
    Util::SpriteTo(spr_Rank, usePicto ? row->PicSpriteKey : row->SpriteKey);
    Util::SpriteTo(usePicto ? spr_Back : spr_BG, usePicto ? row->BGPicSpriteKey : row->BGSpriteKey);
    spr_BG->object().setActive(!usePicto);
}
void GUI_RankSlot::SwitchIcon() {
    const auto* const row = COMMON_COMMANDER_INSIGNIA_INFO::Instance().GetTABLE(m_rankKind);
    if (row) Util::SpriteTo(spr_Rank, m_usePicto ? row->SpriteKey : row->PicSpriteKey);
}

void GUI_RankSlot::SetEffect(std::string_view effectKey, bool allowDuplicate) {
    const bool same = effectKey == m_lastEffectKey;
    // The same effect is left running unless duplicates are allowed, in which case another is
    // added beside it. A different key removes the old effects first.
    if (same && !allowDuplicate && HasEffect()) return;
    if (!same) {
        // Loops over a copy, because destroying an effect changes the list of children.
        for (SceneObject* const effect : std::vector(go_FXRoot->children())) destroyNow(*effect);
    }
    Util::UIEffectTo(effectKey, go_FXRoot);
    m_lastEffectKey = effectKey;
}

void GUI_RankSlot::SetGradeSprite(std::span<const Ref<Sprite>> grades, std::int64_t rankKind) {
    const auto& ranks = COMMON_COMMANDER_INSIGNIA_INFO::Instance();
    // An unknown rank of 0 or more leaves the marks as they are; only a negative one hides them.
    if (rankKind >= 0 && !ranks.GetTABLE(rankKind)) return;
    const auto rank = rankKind < 0 ? COMMON_COMMANDER_INSIGNIA_INFO::RankGrade() : ranks.GetRankGrade(rankKind);
    for (int i = 0; i < static_cast<int>(grades.size()); ++i) {
        Sprite& mark = *grades[static_cast<std::size_t>(i)];
        // With last 5 and grade 3, marks 1 to 3 are orange, 4 and 5 gray, and any further ones
        // hidden.
        mark.object().setActive(i < rank.last);
        Util::LabelColorTo(&mark, i < rank.grade ? FONT_COLOR::ORANGE_1 : FONT_COLOR::GRAY_1);
    }
}

GUI_RankSlot& GUI_RankSlotWrapper::SLOT() {
    if (m_item) return *m_item;
    constexpr std::string_view kDummyName = "dummySlot_rank";  // a placeholder in layouts
    for (const GUI_RankSlot* const other : object().getAll<GUI_RankSlot>(true)) {
        if (other->object().name == kDummyName) destroyNow(other->object());
    }
    SceneObject* made = Util::CreateGUISlot("GUI_RankSlot");
    if (!made) {
        QDebug::LogError("[GUI_RankSlot] Prefab Load Fail");
        made = new SceneObject("GUI_RankSlot");
    }
    made->setParent(&object());
    LocalResetTransform(*made);
    made->setActive(true);
    if (!szItemObjName->empty()) made->name = szItemObjName;
    m_item = made->getOrAdd<GUI_RankSlot>();
    // Done only at creation. Later calls return the kept slot above, so dimming and selection set
    // by a window last.
    m_item->SetDimmed(false);
    m_item->SetSelected(false);
    return *m_item;
}

void Util::SetCommanderRankUI(GUI_RankSlotWrapper* wrapper, std::int64_t rankKind, bool usePicto) {
    if (!wrapper) return;
    // Even a rank below 1 goes through SLOT, so hiding the mark also creates the slot and removes
    // the placeholder.
    rankKind < 1 ? wrapper->SLOT().Show(false) : wrapper->SLOT().Make(rankKind, usePicto);
}

static const Named<GUI_RankSlot> s_named;
static const Named<GUI_RankSlotWrapper> s_wrapper;

}  // namespace game
