# Most of the compiler's time goes into templates that every file instantiates again, so all files of a folder are
# compiled as one unit. That is why file-local names must differ within a folder, and why a folder holds about a dozen
# .cpp files. CMake's own unity files would hold absolute paths, which no other checkout finds in the compiler's cache.

# Sets `result` to one generated source for each folder of `sources`, which are relative to the folder `root`.
function(join_by_folder result root)
  set(folders)
  foreach(source ${ARGN})
    cmake_path(GET source PARENT_PATH folder)
    string(REPLACE "/" "_" folder "${folder}")
    list(APPEND folders ${folder})
    string(APPEND includes_${folder} "#include \"${source}\"\n")
  endforeach()
  list(REMOVE_DUPLICATES folders)
  set(units)
  foreach(folder ${folders})
    set(unit ${CMAKE_BINARY_DIR}/units/${root}_${folder}.cpp)
    file(CONFIGURE OUTPUT ${unit} CONTENT "${includes_${folder}}")
    list(APPEND units ${unit})
  endforeach()
  set(${result} ${units} PARENT_SCOPE)
endfunction()
