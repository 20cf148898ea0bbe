package main

import (
	"fmt"
	"os"
	"path/filepath"
	"time"
)

const logSize = 1 << 20

var logFile *os.File

func openLog(root string) {
	path := filepath.Join(root, "update.log")
	if info, err := os.Stat(path); err == nil && info.Size() > logSize {
		os.Rename(path, path+".old")
	}
	logFile, _ = os.OpenFile(path, os.O_APPEND|os.O_CREATE|os.O_WRONLY, 0o644)
}

func logf(format string, a ...any) {
	fmt.Fprintf(logFile, "%s [%d] %s\n", time.Now().UTC().Format(time.RFC3339Nano), os.Getpid(), fmt.Sprintf(format, a...))
}

func closeLog() { logFile.Close() }
