// The phone that the game runs on. It is simulated: to get another phone, set its fields.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/SystemLanguage.h"

namespace engine {

enum class Platform { IPhone = 8, Android = 11 };
enum class Reachability { None, Carrier, Local };  // Carrier: mobile data; Local: a local network

// A message box of the phone itself, above everything that the game shows.
struct Alert {
    struct Button {
        std::string text;
        std::function<void()> onClick = {};
    };
    std::string title, message;
    std::vector<Button> buttons;
};

struct OnScreenKeyboard {
    bool open = false;
    int height = 0;       // pixels of the screen that it covers
    int inputHeight = 0;  // of the line above the keyboard, which shows the typed text
};

struct Device {
    Platform platform = Platform::Android;
    std::string name = "Phone";
    std::string model = "Phone 1";
    std::string vendor = "Phones";
    std::string identifier = "5f0c7b1d9e3a48628d14c6b2a7f09e35";
    std::string operatingSystem = "Android OS 12 / API-31";
    std::string gpu = "Graphics 1";
    int shaderLevel = 50;
    float graphicsScore = 8;  // measured speed of the graphics: below 4 is slow, below 6 fair
    float totalScore = 30;    // measured speed of the whole phone: below 18 is slow, below 28 fair
    int memoryMB = 6144;
    int freeMemoryMB = 3072;
    float battery = 1;  // from 0 to 1
    SystemLanguage language = SystemLanguage::English;
    Reachability reachability = Reachability::Local;
    std::optional<double> freeDiskMB;       // unset: the real free space of the data folder's disk
    std::optional<std::size_t> usedMemory;  // unset: what the program really uses
    std::string clipboard;
    std::string openedAddress;  // the last one opened in the phone's browser or store
    OnScreenKeyboard keyboard;
    std::vector<Alert> alerts;  // the open ones, the last on top
};
Device& device();

double freeDiskMB();
std::size_t usedMemory();  // bytes
void openAddress(std::string address);
void showAlert(Alert alert);
bool clickAlert(std::string_view button);  // closes the topmost alert; false: it has no such button

}  // namespace engine
