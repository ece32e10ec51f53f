#pragma once

#include <cstdio>
#include <memory>
#include <string>
#include <vector>

namespace GameServer {

/// A program that lies beside the test program and runs until this goes, steered through its input and output.
class ChildProgram {
public:
    ChildProgram(const std::string& name, std::vector<std::string> arguments);
    ~ChildProgram() { Kill(); }
    ChildProgram(const ChildProgram&) = delete;
    ChildProgram& operator=(const ChildProgram&) = delete;

    /// The files end with the program.
    FILE* Input() const { return _input.get(); }
    FILE* Output() const { return _output.get(); }

    /// Ends it as it stands.
    void Kill();
    /// Waits for its end, and gives what the system says of it.
    int Wait();

private:
    struct CloseFile {
        void operator()(FILE* file) const { fclose(file); }
    };

    int _id = 0;
    std::unique_ptr<FILE, CloseFile> _input;
    std::unique_ptr<FILE, CloseFile> _output;
};

} // namespace GameServer
