// Changes how the player looks to others: his base, his marches, and his lines in the chat. He puts on skins that he
// owns, and learns where to get the others. A last tab sums up the buffs of all his skins.
//     Open<GUI_CustomizingWindow>({EnumCustomizingType::IsleSkin, kind});
#pragma once
#include "ui/controls/CustomPortrait.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"

namespace game {

class GUI_CustomizingWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct PARAM {                              // what the window shows; going back restores it
        EnumCustomizingType CustomizingType{};  // the tab; None: skins of the base
        std::int64_t KIND = 0;                  // the skin that is shown; 0: the worn one
    };
    struct TabRow {
        EnumCustomizingType type{};
        std::string_view title, icon;
        bool isNew = false, isChosen = false;
        bool operator==(const TabRow&) const = default;
    };
    class TabBlock : public UISheetBlock<TabRow> {
    public:
        Bound<UIButtonEx> m_btnBlockSelf{""};
        Bound<Label> m_lblTitle{"m_lblTitle"};
        Bound<Sprite> m_sprImageBack{"m_sprImageBack"};
        Bound<SceneObject> m_goNewMark{"m_goNewMark"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const TabRow& tab) override;
    };
    Bound<UISheet> m_sheetMenu{"m_sheetMenu"};

    struct Skin {
        std::int64_t kind = 0;
        EnumCustomizingType type{};
        bool isOwn = false, isWorn = false, isChosen = false;
        std::int64_t endTime = 0;  // when the player loses the skin; 0: never
        ObjID newMark = {};
        bool operator==(const Skin&) const = default;
    };
    class SkinBlock : public UISheetBlock<Skin> {
    public:
        static constexpr const char* OBJECTID = "sheetblock_Customizing";
        Bound<Sprite> m_sprSkinIcon{"m_sprSkinIcon"}, m_sprFrameIcon{"m_sprFrameIcon"}, m_sprLock{"m_sprLock"};
        Bound<Sprite> m_sprSelect{"m_sprSelect"};
        Bound<Label> m_lblTime{"m_lblTime"};
        Bound<SceneObject> m_goUsing{"m_goUsing"}, m_goNewMark{"m_goNewMark"};

    protected:
        void OnUpdatedBlock(const Skin& skin) override;
    };
    struct TalkBox {  // preview of the player's lines in the chat
        Bound<Sprite> m_sprTalkBoxSkin{"m_sprTalkBoxSkin"}, m_sprTalkBoxLevelBG{"m_sprTalkBoxLevelBG"};
        Bound<Sprite> m_sprTalkBoxPortrait{"m_sprTalkBoxPortrait"};
        Bound<CustomPortrait> m_CustomPortrait{"m_CustomPortrait"};
        Bound<Label> m_lblTalkBoxLevel{"m_lblTalkBoxLevel"}, m_lblTalkBoxName{"m_lblTalkBoxName"};
    };
    struct SkinPage {
        Bound<UISheet> m_sheetCustomizing{"m_sheetCustomizing"};
        Bound<Label> m_lblCustomizingName{"m_lblCustomizingName"}, m_lblCustomizingDesc{"m_lblCustomizingDesc"};
        Bound<Label> m_lblCustomizingBuff{"m_lblCustomizingBuff"};
        Bound<UIButtonEx> m_btnConfirm{"m_btnConfirm"}, m_btnHowToGet{"m_btnHowToGet"};
        Bound<Label> m_lblConfirm{"m_btnConfirm/m_lblConfirm"}, m_lblHowToGet{"m_btnHowToGet/m_lblHowToGet"};
        Bound<SceneObject> m_goComingSoon{"m_goComingSoon"};
        Bound<Label> m_lblComingSoon{"m_goComingSoon/m_lblComingSoon"};
        Bound<SceneObject> m_goPreviewIsleSkin{"m_goPreviewIsleSkin"};
        Bound<Sprite> m_sprIsleSkin{"m_goPreviewIsleSkin/m_sprIsleSkin"};
        BoundGroup<TalkBox> talkBox{"m_goPreviewTalkBoxSkin"};
    };
    BoundGroup<SkinPage> skins{"Skin_View"};

    struct BuffLine {
        std::string name, value;
    };
    class BuffBlock : public UISheetBlock<BuffLine> {
    public:
        static constexpr const char* OBJECTID = "block_sub";
        Bound<Label> m_lblName{"m_lblName"}, m_lblValue{"m_lblValue"};

    protected:
        void OnUpdatedBlock(const BuffLine& line) override;
    };
    struct SkinBuff {
        std::int64_t skin = 0, buff = 0;
    };
    class SkinBuffBlock : public UISheetBlock<SkinBuff> {
    public:
        static constexpr const char* OBJECTID = "sheet_block";
        Bound<Label> lblName{"lblName"}, lblPeriod{"lblPeriod"}, lblBuffName{"lblBuffName"};
        Bound<Label> lblBuffValue{"lblBuffValue"};

    protected:
        void OnUpdatedBlock(const SkinBuff& row) override;
    };
    struct BuffPage {
        Bound<UIButtonEx> m_btnSwitchList{"m_btnSwitchList"};
        Bound<Label> m_lblSwitchList{"m_btnSwitchList/m_lblSwitchList"};
        Bound<UISheet> m_sheetBuff{"m_sheetBuff"}, m_sheetBuffBySkin{"m_sheetBuffBySkin"};
    };
    BoundGroup<BuffPage> buffs{"BuffList"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void Arrive();
    void ShowTabs();
    void OnClickTab(TabRow& tab);

    void ShowSkins();
    void OnClickSkin(Skin& skin);
    void LookAt(const Skin& skin);
    void ShowDetail(const Skin& skin);
    void ShowAction(const Skin& skin);
    void ShowPreview(const Skin& skin);
    void ShowModel(const Skin& skin);
    void ShowTalkBox(std::string_view spriteKey);
    void OnClickConfirm();
    void PassTime();

    void ShowBuffs();
    void OnClickSwitch();

    PARAM m_at;
    std::pair<std::int64_t, bool> m_seen;  // the skin whose preview is shown, and whether it is worn
    bool m_isBySkin = false;               // lists the buffs skin by skin instead of their sums
};

}  // namespace game
