/*
 * Connects the places of a suppression deck with their faces, 3D models and one shared details
 * panel. Edit() loads the model view and draws it into a texture, ShowPlaces() brings faces,
 * models and panel in line with the deck, and End() closes the panel and hides the view.
 * m_explained holds the place the panel is about and also decides what a tap on a place means.
 */
#include "ui/missions/SuppressionDeckEditor.h"

#include "core/text/Format.h"
#include "data/shown/Icons.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_SKILL_TOOLTIP_INFO.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "model/heroes/HeroContainer.h"
#include "ui/missions/GUI_ModelView_Suppression.h"
#include "ui/missions/GUI_SuppressionOfficerPopup.h"
#include "ui/models/GUI_ModelViewManager.h"
#include "ui/system/GUIScene.h"
#include "ui/tooltips/GUI_SkillToolTip.h"

namespace game {

void SuppressionDeckEditor::Bind(GUIDisplay& window, Done done) {
    ExploreDeckEditor::Bind(window, std::move(done));
    // Each listener copies i, so it keeps its own place number after the loop, but it holds a bare
    // pointer to this editor, which therefore has to live as long as it can be called.
    for (int i = 0; i < ExploreDeck::kPlaces; ++i) {
        Place& place = places[static_cast<std::size_t>(i)];
        BindPlace(place.btn_officer, i);
        Listen(window, place.btn_detail, [this, i] { ShowDetails(i); });
    }
    Listen(window, btn_Collider, [this] { ShowDetails(-1); });
}
void SuppressionDeckEditor::Edit(const ExploreDeck& deck) {
    // Comes first so that m_models exists when the base class starts on the deck; ShowPlaces()
    // skips the models while it is null.
    ShowModels();
    ExploreDeckEditor::Edit(deck);
}
void SuppressionDeckEditor::End() {
    ExploreDeckEditor::End();
    // Resets m_explained as well as hiding the panel, so the next tap on a place goes to the base
    // class again.
    ShowDetails(-1);
    if (m_view) m_view->SetVisible(false);
}
double SuppressionDeckEditor::ThirdKey(const HeroObj& hero) const {
    return static_cast<double>(hero.Rare());
}

// The deck

void SuppressionDeckEditor::Face::Show(const HeroObj& hero, bool isLeader) const {
    // The row and the skill can each be null and are tested separately, so a hero without a skill
    // still gets a portrait and the leader mark.
    const auto* const row = hero.GetQDTDEFAULT();
    const auto* const skill = ExploreSkillOf(hero);
    obj_leader->setActive(isLeader);
    Util::SpriteTo(spr_hero_face, row ? row->RoundPortraitSpriteKey : "");
    Util::SpriteTo(spr_iconSkill, skill ? skill->SpriteKey : "");
    lbl_skillSp->text = skill ? std::to_string(skill->SkillPoint) : "";
}
void SuppressionDeckEditor::ShowPlaces() {
    for (int i = 0; i < ExploreDeck::kPlaces; ++i) {
        const Place& place = places[static_cast<std::size_t>(i)];
        const Hero& hero = Shown(i);
        place.face.object().setActive(bool(hero));
        place.obj_empty->setActive(!hero);
        game::Show(place.btn_detail, bool(hero));
        if (hero) place.face->Show(*hero, i == Deck().LeaderPlace());
        // Called for free places too, where hero.get() is null, so that the view hears of a hero
        // who has left.
        if (m_models) m_models->ChangeModel(i, hero.get());
    }
    // The panel follows the place, not the hero. If place 2 is explained and another hero moves
    // there, the panel changes to that hero; if place 2 becomes free, it closes.
    if (m_explained < 0) return;
    const Hero& explained = Deck().At(m_explained);
    explained ? details->Show(*explained) : ShowDetails(-1);
}
void SuppressionDeckEditor::OnTap(int place) {
    // While the panel is open, a tap moves it to the tapped place, or closes it if that place is
    // free or already explained.
    m_explained < 0 ? ExploreDeckEditor::OnTap(place) : ShowDetails(place);
}
void SuppressionDeckEditor::OnChangeLeader() {
    const auto change = [this, window = Ref(Window())](int place) {
        // The answer can come after the window has gone or editing has ended. The window is tested
        // first because IsOpen() already reads through the captured this.
        if (window && IsOpen()) Change([place](ExploreDeck& deck) { deck.SetLeader(place); });
    };
    Open<GUI_SuppressionOfficerPopup>({.deck = Deck(), .chosen = change});
}
void SuppressionDeckEditor::ShowModels() {
    // Loaded hidden and made visible once its component is in place. The light prefab is given by
    // name, so that none is derived from a model's name.
    m_view = GUI_ModelViewManager::Load(Window(), ModelAsset{.root = "GUI_ModelView_Suppression"},
                                        {.show = false,
                                         .modelPosition = {-2000, 0, 0},
                                         .cameraDepth = 37,
                                         .useBlackBG = true,
                                         .lightSettingPrefabName = "GUI_Light_ModelView_Suppression"});
    m_models = m_view->Root().object().getOrAdd<GUI_ModelView_Suppression>();
    m_view->SetVisible(true);
    const Vec2 size = screenSize();
    // One texture serves each instance of this editor and is made at the first call. Its size is
    // set again at every call, so a changed screen size is taken up.
    static Ref<Texture> s_picture;
    if (!s_picture) s_picture = new Texture;
    s_picture->width = static_cast<int>(size.x);
    s_picture->height = static_cast<int>(size.y);
    txt_modelview->texture = s_picture;
    // At 1920 x 1080 part is 0.5625, so the cut starts at 0.21875 and is 0.5625 wide, which is
    // 1080 of the 1920 columns. This needs a screen at least as wide as it is high.
    const float part = size.y / size.x;  // the middle of the picture, as wide as it is high
    txt_modelview->uvRect = {(1 - part) / 2, 0, part, 1};
    m_view->ModelCamera().target = s_picture;
}

// Details of a hero

void SuppressionDeckEditor::ShowDetails(int place) {
    // Asking for the place already shown closes the panel, so the detail button works as a switch.
    // The test for a negative place stands first, so -1 is never looked up in the deck.
    const bool isShown = place >= 0 && place != m_explained && Deck().At(place);
    m_explained = isShown ? place : -1;
    details.object().setActive(isShown);
    game::Show(btn_Collider, isShown);
    if (isShown) details->Show(*Deck().At(place));
}
void SuppressionDeckEditor::Details::Show(const HeroObj& hero) const {
    const HeroRow* const row = hero.GetQDTDEFAULT();
    const HeroGradeRow* const grade = hero.GetQDTGRADE();
    const auto* const skill = ExploreSkillOf(hero);
    if (!row || !grade) return;
    lbl_NameOfficer->text = Util::Text(row->Name);
    lbl_LevelOfficer->text = *Format("LV.{0}", hero.Level);
    Util::SpriteTo(spr_heroPort, row->FullPortraitSpriteKey);
    Util::SpriteTo(spr_typeBg, Util::GetHeroBGSpriteKey(row->Rare, Util::HeroCard::Small));
    ShowGrade(obj_groupRank, hero);
    OfficerFigures::Show(hero);

    lbl_skillName->text = skill ? Util::Text(skill->Name) : "";
    Util::SpriteTo(spr_iconSkill, skill ? skill->SpriteKey : "");
    lbl_skillLevel->text = *Format("LV.{0}", hero.GradeLevel);
    // A grade without explore skills yields an empty ObjID here instead of a read past the end of
    // the list.
    const List<ObjID> skills = grade->GetExploreBattleSkills();
    lbl_skillDes->text = Util::DescribeSkill({.skill = skills.empty() ? ObjID() : skills[0],
                                              .enhance = static_cast<int>(hero.GetSkillEnhance(grade->GetSkillID(0))),
                                              .heroKind = hero.Kind(),
                                              .heroLevel = hero.Level,
                                              .isExplore = true},
                                             SkillLevels::Shown);
}

}  // namespace game
