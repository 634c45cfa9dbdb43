// The ordinary message box: a text and up to three buttons. Messages of the system lie above the loading screen.
#pragma once
#include <optional>

#include "ui/messages/MessageBoxDisplay.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

class GUI_StandardMsgbox final : public MessageBoxDisplay {
public:
    struct OPTION_ITEMCOUNTBUTTON {  // what the first button costs
        std::string ItemSprID;
        std::int64_t ItemCount = 0;
        std::optional<std::int64_t> MaxItemCount;
    };
    struct OPTION_HEROUPGRADE {  // shows the pieces for the hero's next grade
        ObjID HeroObjID;
    };
    Bound<SceneObject> goHeroPiece{"goHeroPiece"};
    Bound<GUI_ItemSlotWrapper> slotHeroPiece{"goHeroPiece/slotHeroPiece"};
    Bound<GUI_ItemSlotWrapper> slotOfficialPiece{"goHeroPiece/slotOfficialPiece"};

    int DisplayLayerID() const override;
    void OpenByManager(const MessageBox::Setting& message) override;

protected:
    int AnswerOfEscape() const override;  // that of the last button, if the message allows it
    void OnOpened(const Param& param) override;
    void ShowMessage() override;

private:
    void ShowHeroPieces(const ObjID& hero);
};

}  // namespace game
