#pragma once

/// Without a graphics card, pictures lie in large blocks of the heap. Getting those from the system for the
/// first time, in pieces of 4 kB, took most of the start and of every screen's opening.
namespace LargeBlocks {

/// A virtual machine has to ask its host for memory that lay unused. Other threads do that for the first
/// screen's pictures, and hand it straight back to the system.
void WarmUp();

}  // namespace LargeBlocks
