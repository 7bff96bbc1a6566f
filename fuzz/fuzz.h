// Each file is a target: what to do with the bytes, and valid examples to start from.
//     EXAMPLES("{}", toJson(...))
//     TRY { parseJson(bytes); }
// Call std::abort() for every fault.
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
