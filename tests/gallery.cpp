/*
 * Opens a window, puts the gallery on its stage and runs the program's loop until the window is
 * closed.
 */
#include "gallery/Gallery.h"
#include "core/Program.h"
#include "runtime/display/Window.h"

// Shows the gallery on the screen.
int main()
{
    const auto home = runtime::Folder::ofProgram();
    core::Program program(home.folder("storage"), home);
    runtime::Window window("Gallery", 1280, 800);
    window.runIn(program.loop);
    window.stage().add<gallery::Gallery>(window.stage());
    // Holds the listener below until main ends, after the loop has returned.
    runtime::Scope scope;
    window.signalClosed.listen(scope, [&] { program.loop.quit(); });
    program.loop.run();
}
