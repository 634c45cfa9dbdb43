// Headers that nearly every window needs and that hardly change, compiled once for all windows.
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "core/time/TimeCheck.h"
#include "data/Precompiled.h"
#include "data/shown/LocalizedText.h"
#include "net/messages/Record.h"
#include "ui/controls/Controls.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/GUIScene.h"
#include "ui/system/PopupDisplay.h"
#include "ui/system/WindowDisplay.h"
