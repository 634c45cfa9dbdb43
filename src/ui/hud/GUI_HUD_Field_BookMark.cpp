/*
 * Shows a bookmark's icon, effect and name, and fits them to the camera's zoom. ShowAll finds the
 * bookmark by the owner object and sets the name, the icon and the two sizes between which OnLoop
 * scales the effect. The translate button switches between the name and its translation, which is
 * stored with the name it was made from and requested only when the stored one does not fit.
 */
#include "ui/hud/GUI_HUD_Field_BookMark.h"

#include "data/shown/LocalizedSprite.h"
#include "data/tables/CLIENT_BOOKMARK_TRANSFORM_INFO.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "data/typed/AsWritten.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/field/BookMarkContainer.h"
#include "model/guild/GuildBookmarkContainer.h"
#include "model/guild/MyGuild.h"
#include "world/camera/GameCameraController.h"

namespace game {
using Sizes = CLIENT_BOOKMARK_TRANSFORM_INFO;

void GUI_HUD_Field_BookMark::OnBuilt() {
    using Me = GUI_HUD_Field_BookMark;
    Draws(&Me::ShowAll);
    BindControlEvent(m_btnTranslate, &Me::OnClickTranslate);
}
void GUI_HUD_Field_BookMark::OnOpened(const Param&) {
    // A translation from an earlier opening must not carry over to this one.
    m_translated = false;
    m_translatedName = {};
    m_translation = {};
}
void GUI_HUD_Field_BookMark::ShowAll() {
    std::string_view icon, animation;
    ObjID target;
    m_name = {};
    // The player's own bookmark comes before the guild's when both mark the same object.
    if (const auto mark = User::BookMarkContainer().GetData(OwnerObjID())) {
        m_name = mark->Name;
        target = mark->TargetObjID;
        icon = "SPR_USER_BOOKMARK_ICON";
        animation = "fx_ui_field_bookmark_pupple";
    } else if (const auto guilds = MyGuild::GuildBookmarkContainer().GetData(OwnerObjID())) {
        m_name = guilds->Name;
        target = guilds->TargetObjID;
        if (const auto* const row = COMMON_GUILD_INFO::Instance().GetBOOKMARKICON(static_cast<int>(guilds->Kind))) {
            icon = row->SpriteKey;
            animation = row->FieldAniName;
        }
    }
    // These sizes stay when no bookmark is found, since the target is then empty, or when no table
    // row fits.
    std::tie(m_effectNear, m_effectFar) = std::pair(2.5f, 1.0f);
    const auto take = [&](const auto* row) {
        if (row) std::tie(m_effectNear, m_effectFar) = std::pair(row->ScaleMax, row->ScaleMin);
        return row != nullptr;
    };
    const auto& table = Sizes::Instance();
    // Rows are tried from the specific to the general: the target's content, its category, then
    // the row for no category. The first one found sets both sizes and ends the search.
    if (!target.IsEmpty() && !take(table.GetTABLE(ObjID(target.ContentID()))) &&
        !take(table.GetDEFAULT(target.Category()))) {
        take(table.GetDEFAULT(EnumCategory::NoneCategory));
    }
    // Cleared first, so that a bookmark without a known icon does not keep the previous one.
    m_sprIcon->spriteName = {};
    Util::SpriteTo(m_sprIcon, icon);
    if (!animation.empty()) m_ani->play(animation);
    ShowName();
}

// How far the camera is between two distances: 0 to 1, or none where they are the same.
static std::optional<float> PartOf(float zoom, float from, float to) {
    // This also avoids a division by zero; the caller then leaves its scale or opacity as it is.
    // From 100 to 300, a zoom of 150 gives 0.25.
    if (std::abs(to - from) < 1) return {};
    return clamp01((zoom - from) / (to - from));
}
void GUI_HUD_Field_BookMark::OnLoop() {
    const float zoom = GameCameraController::Zoom().target;
    const auto asFloat = [](auto number) { return static_cast<float>(number); };
    if (const auto part = PartOf(zoom, asFloat(Sizes::BOOKMARK_UI_SCALE_CAM_ZOOM_MIN),
                                 asFloat(Sizes::BOOKMARK_UI_SCALE_CAM_ZOOM_MAX))) {
        m_trTextUIRoot->localScale = Vec3(lerp(Sizes::BOOKMARK_UI_SCALE_MIN, Sizes::BOOKMARK_UI_SCALE_MAX, *part));
    }
    if (const auto part =
            PartOf(zoom, asFloat(Sizes::TEXTTOOLTIP_CAM_ZOOM_MIN), asFloat(Sizes::TEXTTOOLTIP_CAM_ZOOM_MAX))) {
        // The table gives opacity in percent: 80 becomes an alpha of 0.8.
        m_widgetTextToolTip->alpha =
            lerp(asFloat(Sizes::TEXTTOOLTIP_OPACITY_MIN), asFloat(Sizes::TEXTTOOLTIP_OPACITY_MAX), *part) / 100;
    }
    // PartOf has a value here because 20 and 1100 lie far apart. At zoom 560 the part is 0.5, so
    // sizes of 2.5 and 1 give 1.75.
    m_ani->object().localScale = Vec3(lerp(m_effectNear, m_effectFar, *PartOf(zoom, 20, 1100)));
}

void GUI_HUD_Field_BookMark::ShowName() {
    m_lblName->text = Util::AsWritten(m_translated && HasTranslation() ? m_translation.dstText : m_name);
}
bool GUI_HUD_Field_BookMark::HasTranslation() const {
    // Both the name and the language must match, so a renamed bookmark or another language makes
    // the stored translation count as missing.
    return m_translatedName == m_name && m_translation.dstLanguage == TranslateHelper::GetTranslateCode();
}
void GUI_HUD_Field_BookMark::OnClickTranslate() {
    m_translated = !m_translated;
    ShowName();
    // Until the answer arrives, ShowName keeps the original name on the label.
    if (!m_translated || HasTranslation()) return;
    const auto translated = [this, name = m_name](const TransData& translation) {
        m_translatedName = name;  // the bookmark may have another name by now
        m_translation = translation;
        // ShowName checks again, so an answer for an older name, or one that comes after the
        // player has switched back, does not replace the text.
        ShowName();
    };
    TranslateHelper::Instance().Translate(m_name, {*this, translated});
}

static const Named<GUI_HUD_Field_BookMark> s_named;

}  // namespace game
