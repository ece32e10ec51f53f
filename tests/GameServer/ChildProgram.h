#pragma once

#include <cstdio>
#include <memory>
#include <string>
#include <vector>

namespace GameServer {

/// A program from the test program's folder, controlled through its input and output. It is killed with this object.
class ChildProgram {
public:
    ChildProgram(const std::string& name, std::vector<std::string> arguments);
    ~ChildProgram() { Kill(); }
    ChildProgram(const ChildProgram&) = delete;
    ChildProgram& operator=(const ChildProgram&) = delete;

    /// Valid as long as this object.
    FILE* Input() const { return _input.get(); }
    FILE* Output() const { return _output.get(); }

    void Kill();
    /// Waits for its end and returns its status as waitpid gives it.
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
