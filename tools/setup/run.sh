#!/bin/sh
# Runs the built program: run.sh PROGRAM.dll ARGUMENTS...
# Where the processor draws, pictures lie in the C library's memory. In large pages it is there ten times as fast.
export GLIBC_TUNABLES="${GLIBC_TUNABLES:-glibc.malloc.hugetlb=1}"
exec dotnet "$@"
