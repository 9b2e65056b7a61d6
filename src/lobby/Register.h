#pragma once

void RegisterLobby();  // makes this folder's types known to files
