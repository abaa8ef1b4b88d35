# Sourced by ./play and ./test. Makes sure that the .NET SDK and the system's own libraries are there.

# Invariant: by itself .NET ends at once where the system's library for languages (ICU) is missing.
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1 DOTNET_SYSTEM_GLOBALIZATION_INVARIANT=1

# need PACKAGE...: installs what is missing on Debian and its relatives; elsewhere the libraries count as given.
need() {
  dpkg-query -W dpkg >/dev/null 2>&1 || return 0 # others may have the program, but not the packages
  local missing=() package
  for package in "$@"; do
    dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || missing+=("$package")
  done
  [ ${#missing[@]} -eq 0 ] && return 0
  echo "Installing ${missing[*]}"
  local root=sudo # it asks for the password
  [ "$(id -u)" -ne 0 ] || root=
  # A foreign source that can't be read, with an old key for example, keeps nobody from the others.
  $root sh -c 'apt-get update -qq; DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "$@"' - "${missing[@]}" >/dev/null || {
    echo "Could not install them. Please try as root: apt-get install ${missing[*]}" >&2
    exit 1
  }
}

# The SDK that global.json asks for, and ASP.NET Core, which Arch and its relatives have in a package of its own.
hasNet() { dotnet --version >/dev/null 2>&1 && [[ $(dotnet --list-runtimes) == *"Microsoft.AspNetCore.App 10."* ]]; }

fetchNet() {
  need ca-certificates curl
  echo "Fetching the .NET SDK 10 into ~/.dotnet, some 230 MB. For commands of your own, add that to your PATH."
  local installer # bash would run what a broken connection left of it, so it must be here whole
  installer=$(curl --proto '=https' -fsSL https://dot.net/v1/dotnet-install.sh) &&
    bash -s -- --channel 10.0 --install-dir ~/.dotnet <<<"$installer" >/dev/null
  hash -r # or an older one would be found again
  hasNet
}

if ! hasNet; then
  export PATH=~/.dotnet:$PATH # it may have been fetched before
  hasNet || fetchNet || {
    echo "Zentor needs the .NET SDK 10: https://dotnet.microsoft.com/download/dotnet/10.0" >&2
    # The installer takes one for done that a full disk or Ctrl+C has cut short.
    ! compgen -G ~/".dotnet/sdk/10.*" >/dev/null || echo "The one in ~/.dotnet is incomplete. Please delete that folder first." >&2
    exit 1
  }
fi
