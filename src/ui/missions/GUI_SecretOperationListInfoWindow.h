// Lists the secret operations: those on offer, those that are running, and those that are done. The player can prepare
// the chosen one, cancel it or take its reward. New offers cost gold, but now and then they are free.
//     Open<GUI_SecretOperationListInfoWindow>();
#pragma once
#include <map>

#include "model/missions/SecretOperation.h"
#include "ui/controls/KeptUIEffect.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {
struct UI_OPERATION_MISSION_START;

class GUI_SecretOperationListInfoWindow final : public WindowDisplay, public IUseWindowTitleMenuBarToClose {
public:
    struct ItemData : TutorialSheetItem {  // _TutorialKey names the operation
        std::int64_t Kind() const { return static_cast<std::int64_t>(_TutorialKey.KIND()); }
    };
    class Block final : public UISheetBlock<ItemData> {
    public:
        static constexpr const char* OBJECTID = "Sheet_Block";
        Bound<Sprite> m_sprMain{"m_sprMain"}, m_lblLevelBG{"m_lblLevelBG"};
        Bound<Label> m_lblTitle{"m_lblTitle"}, m_lblLevel{"m_lblLevel"}, m_lblProgressTime{"m_lblProgressTime"};
        Bound<SceneObject> m_goComplete{"m_goComplete"}, m_goProgress{"m_goProgress"};

    protected:
        void OnUpdatedBlock(const ItemData& row) override;
    };
    struct Face {
        std::int64_t hero = 0;  // 0: an empty place
    };
    class FaceBlock final : public UISheetBlock<Face> {
    public:
        static constexpr const char* OBJECTID = "Sheet_Block";
        Bound<Sprite> m_sprHero{"m_sprHero"}, m_sprEmpty{"m_sprEmpty"};

    protected:
        void OnUpdatedBlock(const Face& face) override;
    };
    struct Reward : TutorialSheetItem {};
    class RewardBlock final : public UISheetBlock<Reward> {
    public:
        static constexpr const char* OBJECTID = "Sheet_Block";
        BoundGroup<ItemSlot> m_itemSlot{"m_itemSlot"};

    protected:
        void OnUpdatedBlock(const Reward& reward) override;
    };
    struct Details {
        Bound<Sprite> spr_mainTitle{"spr_mainTitle"};
        Bound<Label> lbl_mainTitle{"lbl_mainTitle"}, lbl_mainSubTitle{"lbl_mainSubTitle"};
        Bound<Label> lbl_InfoDesc{"lbl_InfoDesc"};
        Bound<UISheet> sheetList_heros{"sheetList_heros"}, sheetList_recommandHeros{"sheetList_recommandHeros"};
        Bound<UISheet> sheetList_rewards{"sheetList_rewards"};
        Bound<UIButtonEx> button_ready{"button_ready"}, button_cancel{"button_cancel"};
        Bound<UIButtonEx> button_receive{"button_receive"};
        Bound<Label> lbl_missionTime{"button_ready/lbl_missionTime"}, lbl_remainTime{"button_cancel/lbl_remainTime"};
        KeptUIEffect effect{"go_fxRoot"};
    };
    Bound<UISheet> m_sheetOperations{"m_sheetOperations"};
    BoundGroup<Details> m_secretMissionInfo{"m_secretMissionInfo"};
    Bound<UIButtonEx> m_btnRenewal{"m_btnRenewal"};
    Bound<Label> m_lblRenewalCost{"m_btnRenewal/m_lblRenewalCost"}, m_lblRenewalTime{"m_lblRenewalTime"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void ShowAll();
    void ShowOperations();
    void ShowDetails();
    void ShowButtons(const SecretOperation& operation);
    void ShowWork();
    void ShowRenewal();
    void ChooseFirst();
    void OnMissions();
    static std::map<std::int64_t, EnumMissionState> Started();  // by the operation's kind, as the server has told
    void OnBegun(const UI_OPERATION_MISSION_START& begun);
    void OnClickOperation(ItemData& row);
    void OnClickReady();
    void OnClickCancel();
    void CallOff(ObjID mission);
    void OnClickReceive();
    void OnClickRenewal();

    std::map<std::int64_t, EnumMissionState> m_started;
    std::int64_t m_chosen = 0;   // kind of the chosen operation
    EnumMissionState m_shown{};  // state of the chosen operation when it was drawn
    bool m_hasEffect = false;    // an effect for the operation's start or progress plays
};

std::string OperationHeroLevelText(std::int64_t kind);  // tells which level heroes need for the operation

}  // namespace game
