#pragma once

// A renderer without a graphics card takes megabytes for each frame and gives them back. Here they stay with the
// program, and lie in huge pages: fresh pages from the system would cost more time than the drawing.
namespace Engine::DrawingHeap {

// Keeps all memory that is freed from now on. Called once, before the program allocates much.
void KeepFreedMemory();

// Fetches memory from the system on another thread, for a frame that will allocate so many bytes at once.
void PopulateAhead(ptrdiff_t size);

// Fetches what the next frames may need. Called after each frame.
void PopulateNextPages();

} // namespace Engine::DrawingHeap
