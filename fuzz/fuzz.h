// One target a file: what is tried with the bytes, and honest examples from which the search for others
// begins.
//
//     EXAMPLES("{}", toJson(...))
//     TRY { parseJson(bytes); }
//
// Whatever is not as it should be calls std::abort().
#pragma once
#include <cstdint>
#include <cstdlib>
#include <fstream>
#include <string>
#include <string_view>
#include <vector>

using namespace platform;

#define EXAMPLES(...)                                                                 \
    extern "C" int LLVMFuzzerInitialize(int* count, char*** words) {                  \
        int n = 0;                                                                    \
        const std::string folder = (*words)[*count - 1];                              \
        for (const std::string& s : std::vector<std::string>{__VA_ARGS__})            \
            std::ofstream(folder + "/" + std::to_string(++n), std::ios::binary) << s; \
        return 0;                                                                     \
    }
#define TRY                                                                   \
    static void attempt(std::string_view bytes);                              \
    extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) { \
        attempt({reinterpret_cast<const char*>(data), size});                 \
        return 0;                                                             \
    }                                                                         \
    static void attempt(std::string_view bytes)
