/*
 * Checks or encodes texts before they become part of an address. Content paths must start at the
 * root and must not climb, portraits may also be full web addresses, and command parts are encoded
 * one by one.
 */
#include "tamlings/remote/paths.h"

namespace tamlings {

std::string contentPath(std::string_view named) {
    const bool good = named.starts_with('/') && named.find("..") == named.npos;
    return std::string(good ? named : "/noURL");
}

std::string portraitPath(std::string_view named) {
    const bool elsewhere = named.starts_with("https://") || named.starts_with("http://");
    return elsewhere ? std::string(named) : contentPath(named);
}

std::string commandPath(std::string command, std::initializer_list<Value> parts) {
    for (const Value& part : parts) {
        // A part ".." becomes "__", and "." becomes "_".
        const std::string text = part.toText();
        // Encoded or not, these two would lead up the path.
        command += "/" + (text == "." || text == ".." ? std::string(text.size(), '_') : encodeSegment(text));
    }
    return command;
}

}  // namespace tamlings
