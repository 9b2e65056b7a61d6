#pragma once

void RegisterGame();  // everything that files may speak of, the engine's and all folders'
void OpenContent();   // the folders that the content lies in

std::string ReadNamedFile(const std::string& path);  // one that the command line names; throws when it can't
