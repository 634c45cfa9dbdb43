// The chat's stickers, in packs. A pack that the player doesn't own is sold here, or the panel tells how to get it.
//     EmoticonPanel emoticons;
//     emoticons.Bind(*this, {this, &GUI_X::MayWrite});  // in OnBuilt; asked before it opens
//     emoticons.Refresh();                              // when marks or products have changed
#pragma once
#include "data/tables/COMMON_EMOJI_INFO.h"
#include "ui/controls/Controls.h"
#include "ui/sheets/UISheet.h"
#include "ui/shop/PurchaseButton.h"

namespace game {

class EmoticonPanel : WindowPart {
public:
    struct Pack {
        std::int32_t group = 0;
        std::string_view icon;
        bool isNew = false, isChosen = false;
        bool operator==(const Pack&) const = default;
    };
    class PackBlock : public UISheetBlock<Pack> {
    public:
        static constexpr const char* OBJECTID = "sheetblock_EmojiMenu";
        Bound<Sprite> spr_Icon{"spr_Icon"};
        Bound<SceneObject> go_Newmark{"go_Newmark"}, go_Selected{"go_Selected"};

    protected:
        void OnUpdatedBlock(const Pack& pack) override;
    };
    struct Sticker {
        const COMMON_EMOJI_INFO::tagTABLE* row = nullptr;
        bool isChosen = false;
        bool operator==(const Sticker&) const = default;
    };
    class StickerBlock : public UISheetBlock<Sticker> {
    public:
        static constexpr const char* OBJECTID = "sheetblock_EmojiItem";
        Bound<Sprite> spr_Emoticon{"spr_Emoticon"};
        Bound<SceneObject> go_Selected{"go_Selected"};

    protected:
        void OnUpdatedBlock(const Sticker& sticker) override;
    };

    void Bind(GUIDisplay& window, Callable<bool()> mayOpen);
    void Refresh();
    void Close() { go_EmojiMenuRoot->setActive(false); }
    bool IsOpen() const { return go_EmojiMenuRoot->active(); }

    Bound<UIButtonEx> btn_EmojiMenu{"btn_EmojiMenu"};
    Bound<SceneObject> go_EmojiNew{"btn_EmojiMenu/go_EmojiNew"}, go_EmojiMenuRoot{"go_EmojiMenuRoot"};
    Bound<UIButtonEx> btn_EmojiMenuClose{"go_EmojiMenuRoot/btn_EmojiMenuClose"};
    Bound<UISheet> sheet_EmojiMenues{"go_EmojiMenuRoot/sheet_EmojiMenues"};
    Bound<UISheet> sheet_Emojies{"go_EmojiMenuRoot/sheet_Emojies"};
    Bound<UIButtonEx> btn_SendEmoji{"go_EmojiMenuRoot/btn_SendEmoji"};
    Bound<PurchaseButton> btn_BuyEmoticon{"go_EmojiMenuRoot/btn_BuyEmoticon"};
    Bound<UIButtonEx> btn_ObtainEmoticon{"go_EmojiMenuRoot/btn_ObtainEmoticon"};
    Bound<Label> lbl_ObtainEmoticon{"go_EmojiMenuRoot/btn_ObtainEmoticon/lbl_ObtainEmoticon"};

private:
    void Toggle();
    void ShowStickers();
    void ShowWay();
    void TellWay(GUIDisplay& chat) const;
    void TellOfOtherServer() const;
    void ChoosePack(std::int32_t group);
    void Send();

    Callable<bool()> m_mayOpen;
    static inline std::int32_t s_group = 0;  // the pack that was open last, in any window
    const COMMON_EMOJI_INFO::tagTABLE* m_sticker = nullptr;
};

}  // namespace game
