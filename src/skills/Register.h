#pragma once

void RegisterSkills();  // makes this folder's types known to files
