// Prepares a secret operation: the player chooses the heroes for it, or has them chosen automatically. If the operation
// has already begun, shows its heroes and the time left.
//     Open<GUI_SecretOperationDetailInfoWindow>({.missionKind = kind});
#pragma once
#include "model/missions/SecretOperation.h"
#include "ui/controls/HeroStars.h"
#include "ui/controls/KeptUIEffect.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_HeroSlot.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

// Two lists share one choice: Block draws an ItemData for each hero of the player, and PlaceBlock
// draws a DeckPlace for each place of the team. OnClickHero, OnClickPlace and
// OnClick_AutoFormation edit m_chosen and m_places, and Draw then rebuilds both lists from them.
// Once IsBegun is true, these clicks no longer change the team. m_param has to hold the
// operation's kind before ShowAll runs, since the drawing and the clicks look the operation up by
// it.
class GUI_SecretOperationDetailInfoWindow final : public WindowDisplay, public IUseWindowTitleMenuBarToClose {
public:
    struct PARAM {
        std::int64_t missionKind = 0;
    };
    struct ItemData {
        Ptr<const HeroObj> hero;
        // Processing for a hero who is on an operation, even if the hero's own state differs.
        EnumHeroState state{};
        bool isChosen = false, isRecommended = false, isTooLow = false;
        std::int64_t Kind() const;
        bool IsAway() const;
        // Adds Completed to the states of IsAway; the automatic choice passes over such heroes.
        bool IsBusy() const { return IsAway() || state == EnumHeroState::Completed; }
    };
    class Block final : public UISheetBlock<ItemData> {
    public:
        BoundGroup<HeroSlot> heroSlot{"heroSlot"};
        Bound<SceneObject> goRecommandRoot{"goRecommandRoot"}, goDimmedRoot{"goDimmedRoot"};
        Bound<Sprite> sprSelect{"sprSelect"};
        Bound<Label> lblName{"lblName"}, lblTeamName{"lblTeamName"};

    protected:
        void OnUpdatedBlock(const ItemData& row) override;
    };
    struct DeckPlace {
        int number = 0;
        std::int64_t hero = 0;  // 0: the place is free
        bool isRecommended = false;
    };
    class PlaceBlock final : public UISheetBlock<DeckPlace> {
    public:
        static constexpr const char* OBJECTID = "deckblock";
        Bound<SceneObject> go_heroRoot{"go_heroRoot"}, go_emptyRoot{"go_emptyRoot"};
        Bound<SceneObject> go_recommandRoot{"go_recommandRoot"};
        Bound<Sprite> spr_hero{"go_heroRoot/spr_hero"}, spr_heroType{"go_heroRoot/spr_heroType"};
        Bound<Sprite> spr_occupationBG{"go_heroRoot/spr_occupationBG"};
        HeroStars stars{"go_heroRoot/spr_Awaken", "go_heroRoot/spr_AwakenLimit", HeroStars::Size::Small};
        Bound<Label> lbl_level{"go_heroRoot/lbl_level"};
        KeptUIEffect taken{"goFX"}, rare{"goFX"};
        void onDisable() override;

    protected:
        void OnUpdatedBlock(const DeckPlace& place) override;
    };
    Bound<UISheet> hero_sheetList{"hero_sheetList"}, hero_deckList{"hero_deckList"};
    Bound<Label> lbl_title{"lbl_title"}, lbl_missionTime{"lbl_missionTime"}, lbl_requirement{"lbl_requirement"};
    Bound<UIButtonEx> btn_help{"btn_help"}, btn_auto{"btn_auto"}, btn_mission{"btn_mission"};
    Bound<Label> lbl_missionBtn{"btn_mission/lbl_missionBtn"};
    Bound<Sprite> spr_missionBtn{"btn_mission/spr_missionBtn"};
    BoundGroups<ItemSlot> itemSlot{"itemSlot", 4}, bonusItemSlot{"bonusItemSlot", 2};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void ShowAll();
    void ShowMission(const SecretOperation& operation);
    void ShowTime();
    void ShowHeroes();
    void ShowPlaces();
    void ShowBonus();
    // Looks the mission up at each call, so one that begins while the window is open blocks
    // further changes to the team.
    bool IsBegun() const { return SecretOperation(m_param.missionKind).mission != nullptr; }
    bool IsChosen(std::int64_t hero) const;
    void Remove(std::int64_t hero);
    void Draw();  // draws everything again after the choice has changed
    void OnClickHero(ItemData& row);
    void OnClickPlace(DeckPlace& place);
    void OnClick_AutoFormation();
    void OnClick_MissionButton();
    void OnClick_Help();
    void CallOff(ObjID mission);

    PARAM m_param;
    // Holds no 0, and ShowAll empties it once a mission exists. Before that, it has the same
    // heroes as m_places, without the free places.
    std::vector<std::int64_t> m_chosen;  // kinds of the heroes, in the order of choice
    // Its length is the number of heroes that a start needs; zeros can lie between heroes after a
    // removal.
    std::vector<std::int64_t> m_places;  // the hero's kind at each place; 0: free
    // ShowTime compares it with the current state to see when a full redraw is due.
    EnumMissionState m_shown{};          // the state that is drawn
};

}  // namespace game
