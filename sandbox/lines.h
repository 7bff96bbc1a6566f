// Servers that speak in lines: fights and matches. A new one is a class and a row, in a file of lines/:
//   struct Fight : LineGuest {
//       using LineGuest::LineGuest;
//       void told(const Value& command) override { tell("GAME_OVER"); }
//   };
//   static const LineServer server("fight", [](int fd) -> Ref<Guest> { return make<Fight>("fight", fd); });
#pragma once
#include <vector>
#include "platform/data/value.h"
#include "sandbox/guest.h"

namespace sandbox {

class LineGuest : public Guest {
public:
    LineGuest(std::string server, int fd) : Guest(fd), server_(std::move(server)) {}
    void tell(std::string name, std::vector<Value::Member> arguments = {});

protected:
    virtual void told(const Value& command) = 0;

private:
    void heard(std::string& said) override;
    void later(double pause, std::string bytes);
    std::string server_;
    double free_ = 0;  // when all earlier lines have gone out
};

struct LineServer {
    LineServer(const char* name, Fn<Ref<Guest>(int fd)> welcome);
};
Value openLines();                             // the ports by their names
std::string address(const std::string& name);  // "127.0.0.1:41234", as commands tell it to the game
void lockLines(const std::string& name, bool locked);

}  // namespace sandbox
