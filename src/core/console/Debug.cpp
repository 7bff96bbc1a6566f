/*
 * Gathers facts about the device and the program into one object for the server. Processor family
 * and pointer size are settled when the program is built, the language comes from the environment,
 * and maker, system, density and screen size come from device(). The other entries are constants,
 * apart from the version, so the set of keys is the same on each device.
 */
#include "core/console/Debug.h"
#include <cstdlib>

namespace core {

Value Debug::getCapabilitiesObjectFull() {
    const Device& facts = device();
    // Null if LANG is not set, and a std::string must not be made from null: the entry below takes
    // "en" then. Otherwise the first two letters count, so "de_DE.UTF-8" becomes "de".
    const char* language = std::getenv("LANG");
    // Pointers of 8 bytes mean a 64-bit build, so exactly one of the two entries about processes
    // is true.
    const bool wide = sizeof(void*) == 8;
#if defined(__aarch64__) || defined(__arm__)
    const char* processor = "ARM";
#else
    const char* processor = "x86";
#endif
    // The server's report has a fixed form, which includes facts that mean nothing here.
    return Value::object({{"_internal", nullptr},
                          {"avHardwareDisable", false},
                          {"cpuArchitecture", processor},
                          {"hasAudio", true},
                          {"hasAudioEncoder", false},
                          {"hasEmbeddedVideo", false},
                          {"hasIME", true},
                          {"hasMP3", true},
                          {"hasPrinting", false},
                          {"hasScreenBroadcast", false},
                          {"hasScreenPlayback", false},
                          {"hasStreamingAudio", true},
                          {"hasStreamingVideo", false},
                          {"hasTLS", true},
                          {"hasVideoEncoder", false},
                          {"isDebugger", false},
                          {"isEmbeddedInAcrobat", false},
                          {"language", std::string(language ? language : "en").substr(0, 2)},
                          {"localFileReadDisable", false},
                          {"manufacturer", facts.manufacturer},
                          {"maxLevelIDC", ""},
                          {"os", facts.system},
                          {"pixelAspectRatio", 1.0},
                          {"playerType", "Desktop"},
                          {"screenColor", "color"},
                          {"screenDPI", double(facts.dotsPerInch)},
                          {"screenResolutionX", facts.screenWidth},
                          {"screenResolutionY", facts.screenHeight},
                          {"serverString", ""},
                          {"supports32BitProcesses", !wide},
                          {"supports64BitProcesses", wide},
                          {"touchscreenType", "none"},
                          {"version", version()}});
}

}  // namespace core
