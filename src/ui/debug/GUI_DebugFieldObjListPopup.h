// For developers: lists the objects of the field map that the client knows. A command filters the list:
//     /findcontentid 9 1      of this category and kind
//     /finddatabaseid 1234
//     /findpos 10 20
//     /findname Haven         with this in their name
//     /clearfindoption
#pragma once
#include <functional>

#include "ui/debug/DebugListWindow.h"

namespace game {

class GUI_DebugFieldObjListPopup final : public DebugObjectList {
public:
    struct FindOption {
        std::string text = "NONE";
        std::function<bool(const FieldObjectData&)> finds = {};  // none: all
    };
    Bound<Label> lblDataCount{"lblDataCount"}, lblFindOption{"lblFindOption"};
    Bound<Input> inputCommand{"inputCommand"};
    Bound<Button> btnCommand{"btnCommand"};

protected:
    bool IsListed(const FieldObjectData& object) const override;
    void Describe(ItemData& item) const override;
    void OnTab(int tab) override;
    void OnBuilt() override;
    void OnLoop() override;

private:
    void OnClickCommand();
    void SetFindOption(FindOption option);
    FindOption m_find;
};

}  // namespace game
