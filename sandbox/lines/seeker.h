// Common base of the match servers: a player who seeks an opponent. Two who seek in the same place are
// matched.
#pragma once
#include "sandbox/lines.h"
#include "sandbox/players.h"

namespace sandbox {

class Seeker : public LineGuest {
public:
    using LineGuest::LineGuest;
    // Waits from here on. Returns one who waits there already, if any: both are then to be sent into a fight.
    Ref<Seeker> wait(const std::string& place);
    bool waits() const;
    void stop(const char* name, std::vector<Value::Member> arguments = {});  // and tells why
    void meet(const std::string& game);                                      // the fight server has it
    static Ref<Seeker> at(const std::string& place, int pid);
    int pid() const { return pid_; }

protected:
    virtual void find(const Value& player, const Value& command) = 0;
    virtual void noSession() = 0;
    void left() override;

private:
    void told(const Value& command) final;
    int pid_ = 0;
    std::string place_;
};

}  // namespace sandbox
