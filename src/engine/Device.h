// The phone that the game runs on. Nothing of it is real: whoever needs another phone sets its fields.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/SystemLanguage.h"

namespace engine {

enum class Platform { IPhone = 8, Android = 11 };
enum class Reachability { None, Carrier, Local };  // by carrier data, by a local network

// A box of the phone itself, above all that the game shows.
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
    int inputHeight = 0;  // of the line above it, where the text is typed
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
    float graphicsScore = 8;  // how quick it has been found: below 4 is slow, below 6 fair
    float totalScore = 30;    // 18, 28
    int processorCount = 8;
    int memoryMB = 6144;
    int freeMemoryMB = 3072;
    float battery = 1;  // from 0 to 1
    SystemLanguage language = SystemLanguage::English;
    Reachability reachability = Reachability::Local;
    std::optional<double> freeDiskMB;       // unset: what the disk of the data folder really has
    std::optional<std::size_t> usedMemory;  // unset: what the program really holds
    std::string clipboard;
    std::string openedAddress;  // the last one that went to the phone's browser or store
    OnScreenKeyboard keyboard;
    std::vector<Alert> alerts;  // the open ones, the last on top
};
Device& device();

double freeDiskMB();
std::size_t usedMemory();  // bytes
void openAddress(std::string address);
void showAlert(Alert alert);
bool clickAlert(std::string_view button);  // closes the topmost; false when it has no such button

}  // namespace engine
