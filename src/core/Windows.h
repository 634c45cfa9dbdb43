// Opens, finds and closes windows, for code in the layers below the UI. GUIScene implements it; without a GUIScene,
// nothing is open and nothing opens.
//     Windows::Open<GUI_RechargeGemPopup>({.NeedResource = price});  // needs the window's header
//     if (!Windows::IsOpen("GUI_EventWeekPopup")) Windows::Open("GUI_GuildGiftWindow");
#pragma once
#include <string>
#include <string_view>
#include <utility>

#include "core/Param.h"

namespace game {

class GUIDisplayBase;

namespace Windows {

GUIDisplayBase* Open(std::string_view name);
GUIDisplayBase* Open(std::string_view name, const Param& param);
GUIDisplayBase* Find(std::string_view name);  // null unless it is open
void Close(std::string_view name);
void CloseAll();  // except those of the main screen
inline bool IsOpen(std::string_view name) {
    return Find(name) != nullptr;
}

template <class D>
D* Open(typename D::PARAM param) {
    return dynamic_cast<D*>(Open(DisplayID<D>(), Param(std::move(param))));
}
template <class D>
D* Open() {
    return dynamic_cast<D*>(Open(DisplayID<D>()));
}
template <class D>
D* Find() {
    return dynamic_cast<D*>(Find(DisplayID<D>()));
}
template <class D>
void Close() {
    Close(DisplayID<D>());
}

// The bars of the main screen, and the plates over the world, stay hidden as long as any key hides them.
void HideMainMenu(std::string_view key, bool isHidden);
void HidePlates(std::string_view key, bool isHidden, bool isInSniper = false);
void BringMainMenuBack();  // if it has slid away
void OpenMainScreen();
bool IsMainScreenOpen();

}  // namespace Windows
}  // namespace game
